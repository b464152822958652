namespace LastCamp.Engine;

sealed class LayoutList
{
    internal readonly List<LayoutGroup> Groups = [];
    internal readonly List<UIRect> Children = [];
}
