namespace LastCamp.Game.Combat;

/// <summary>Something thrown that flies, bounces and goes off.</summary>
public class Grenade : BattleItem
{
    public ExcelData.GrenadeItem? grenadeData;
    public bool onFire;

    public virtual int GetRotateAngle() => 0;
    public virtual float GetThrowingSpeed() => 0;

    /// <summary>Lets go of it with this start and velocity.</summary>
    public virtual void Fire(V3 position, V3 velocity, float radius) { }
}
