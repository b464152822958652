namespace LastCamp.Game.Ui;

/// <summary>What the HUD shows of one fighter.</summary>
[AutoRegistLua]
public sealed class HudFighter
{
    public int PvpId { get; private set; }
    public int CharacterId { get; private set; }
    public int Health { get; private set; }
    public int HealthMax { get; private set; }
    public int Armour { get; private set; }
    public int ArmourMax { get; private set; }
    public bool Down { get; private set; }
    public bool Out { get; private set; }

    /// <summary>Nothing hurts him, as after coming back.</summary>
    public bool Protected { get; private set; }

    // In the world, in metres
    public float X { get; private set; }
    public float Y { get; private set; }
    public float Z { get; private set; }

    /// <summary>Metres on the level from the fighter to a place.</summary>
    public float Away(float x, float z) => MathF.Sqrt((x - X) * (x - X) + (z - Z) * (z - Z));

    /// <summary>Shows the fighter with this battle id. Without a body he is out, and his place stays the last one known.</summary>
    internal void Take(int pvpId)
    {
        PvpId = pvpId;
        if (ObjManager.Instance.GetCharacterByPvpId(pvpId) is not { } player)
        {
            CharacterId = BattleData.Instance.GetPlayerByPvpId(pvpId)?.CharacterID ?? 0;
            (Health, Armour, Down, Out, Protected) = (0, 0, false, true, false);
            return;
        }
        CharData data = player.charData;
        CharacterId = data.charId;
        (Health, HealthMax) = (Math.Max(data.HPCur, 0), data.HpMax);
        (Armour, ArmourMax) = (data.ShieldCur, data.ShieldMax);
        Down = data.serverDead == GameEnum.CharDeadState.NearDead;
        Out = data.serverDead == GameEnum.CharDeadState.Dead;
        Protected = data.beGod;
        V3 at = player.nodeTrans.Position;
        (X, Y, Z) = (at.X, at.Y, at.Z);
    }
}
