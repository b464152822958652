namespace LastCamp.Game.Combat;

public sealed partial class Gun
{
    const string Fittings = "Fittings", Arm = "Arm";

    /// <summary>Shows on the model what is fitted. The model holds everything that fits, each part on a node named by its item id.</summary>
    internal void ShowFittings()
    {
        if (GameSettings.IsServerPort || ViewGameObj?.Child(Fittings) is not { } all)
            return;
        foreach (Node part in all.Children)
            part.Active = int.TryParse(part.Name, out int id) && SlotSystem is { } slots && slots.Holds(id);
        // What is fitted hides and fades with the gun.
        viewNode!.SetRenderers(null);
        viewNode.SetVisible(viewNode.isVisibleState());
    }

    /// <summary>Who looks through a sight has no body, only this arm.</summary>
    void ShowArm(bool shown)
    {
        if (ViewGameObj?.Child(Arm) is { } arm)
            arm.Active = shown;
    }
}
