namespace LastCamp.Game.Actions.Framework;

/// <summary>A linker that the rules need, so that whoever comes late into a battle gets it, too.</summary>
interface ISharedLinker : ILinker
{
    void Save(RePlayLinkDataInfo to, SharedThings things);
    void Load(RePlayLinkDataInfo from, SharedThings things);
}
