namespace LastCamp.Game.Battle;

/// <summary>The battle royale. So far it only has what every mode has.</summary>
public class BattleLogic_BattleRoyale : BattleLogicBase;
