// Bare faces of classes that are not there yet, with what is called on them. Each goes when the class comes.
#pragma warning disable CA1822, CS9113, CS0067, CS0169

namespace LastCamp.Game.Battle
{
    public class BattleLogic_BattleRoyale : BattleLogicBase;
}
