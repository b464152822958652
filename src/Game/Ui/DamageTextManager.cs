namespace LastCamp.Game.Ui;

/// <summary>Lets numbers fly off whoever is hit.</summary>
public sealed class DamageTextManager : SingletonT<DamageTextManager>
{
    public void Init() { }
    public void ShowTargetDamageInfo(Node target, V3 hitPosition, int value, bool isDie) { }
    public void ShowDamageInfo(SynHurtInfo info, Player victim) { }
    public void ShowPenetrateDamageInfo(SynHurtInfo info, Player victim) { }
    public void ShowKickDamageInfo(SynHurtInfo info, Player victim) { }

    /// <summary>Shows the number in the world, where the hit landed.</summary>
    public void ShowAt(SynHurtInfo info) { }
}
