namespace LastCamp.Game.Actions.Framework;

/// <summary>Something that linkers and end judges can hang on: characters, items and buildings.</summary>
public interface ILinkJudgePart
{
    LinkJudgePart GetLinkJudgePart();
}
