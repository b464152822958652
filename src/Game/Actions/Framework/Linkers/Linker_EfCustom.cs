namespace LastCamp.Game.Actions.Framework;

/// <summary>Hangs an effect on a named child of an object's node.</summary>
public sealed class Linker_EfCustom : EffectLinker
{
    ObjBase? owner;
    string childPath = "";

    public Linker_EfCustom initData(ObjBase linker, EffectBase effect, string path)
    {
        owner = linker;
        childPath = path;
        Hold(effect);
        return this;
    }

    public override bool doLink()
    {
        if (Effect is null || IsGone(owner))
            return true;
        if (isSetParent)
            return false;
        Node own = owner!.nodeTrans;
        SetParent((childPath.Length > 0 ? own.Child(childPath) : own.Children.Count > 0 ? own.Children[0] : null) ?? own);
        return false;
    }

    protected override void Unlink()
    {
        base.Unlink();
        owner = null;
    }
}
