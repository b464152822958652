namespace LastCamp.Game.Actions.Framework;

/// <summary>Bones as the rules see them: alike on every peer, whatever pose the body shows.</summary>
public static class RuleBones
{
    public static V3 RuleBone(this Character who, HumanBone bone) =>
        who.nodeTrans.Get<Skeleton>() is { } skeleton ? skeleton.Logic(bone).Position : who.nodeTrans.Position;
}
