namespace LastCamp.Game.Combat;

public sealed partial class Gun
{
    const string Fittings = "Fittings", OnMagazine = "Magazine/Fittings", Arm = "Arm";

    /// <summary>Shows on the model what is fitted. The model holds everything that fits, each part on a node named by its item id.</summary>
    internal void ShowFittings()
    {
        if (GameSettings.IsServerPort || ViewGameObj?.Child(Fittings) is not { } all)
            return;
        Show(all);
        if (ViewGameObj.Child(OnMagazine) is { } loose)
            Show(loose);
        // What is fitted hides and fades with the gun.
        viewNode!.SetRenderers(null);
        viewNode.SetVisible(viewNode.isVisibleState());
    }

    void Show(Node fittings)
    {
        foreach (Node part in fittings.Children)
            part.Active = int.TryParse(part.Name, out int id) && SlotSystem is { } slots && slots.Holds(id);
    }

    /// <summary>Who looks through a sight has no body, only this arm.</summary>
    void ShowArm(bool shown)
    {
        if (ViewGameObj?.Child(Arm) is { } arm)
            arm.Active = shown;
    }
}
