// Bare faces of classes that are not there yet, with what is called on them. Each goes when the class comes.
namespace LastCamp.Game.Battle;

public class BattleLogic_BattleRoyale : BattleLogicBase;
