namespace LastCamp.Game.Actions.Framework;

/// <summary>Hangs an effect on a named child of an object's node.</summary>
public sealed class Linker_EfCustom : EffectLinker
{
    ObjBase? _linker;
    string _path = "";

    public Linker_EfCustom initData(ObjBase linker, EffectBase effect, string path)
    {
        _linker = linker;
        _path = path;
        Hold(effect);
        return this;
    }

    public override bool doLink()
    {
        if (Effect is null || IsGone(_linker))
            return true;
        if (isSetParent)
            return false;
        Node own = _linker!.nodeTrans;
        SetParent((_path.Length > 0 ? own.Child(_path) : own.Children.Count > 0 ? own.Children[0] : null) ?? own);
        return false;
    }

    protected override void Unlink()
    {
        base.Unlink();
        _linker = null;
    }
}
