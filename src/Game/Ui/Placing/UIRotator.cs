namespace LastCamp.Game.Ui;

/// <summary>Spins its widget.</summary>
public sealed class UIRotator : Component
{
    /// <summary>Degrees a second.</summary>
    public V3 speed;

    protected override void Tick() => Node.LocalEuler += speed * Time.Delta;
}
