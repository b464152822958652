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

    // On the map, in metres
    public float X { get; private set; }
    public float Z { get; private set; }

    internal void Take(PlayerRoundInfo entry)
    {
        if (ObjManager.Instance.GetCharacterByPvpId(entry.PvpId) is { } player)
        {
            Take(player);
            Out |= entry.Status != PlayerRoundStatus.Normal;
            return;
        }
        PvpId = entry.PvpId;
        if (BattleData.Instance.GetPlayerByPvpId(entry.PvpId) is { } info)
            CharacterId = info.CharacterID;
        (Health, Armour, Down, Out) = (0, 0, false, true);
    }

    internal void Take(Player player)
    {
        CharData data = player.charData;
        PvpId = data.PvpId;
        CharacterId = data.charId;
        Health = Math.Max(data.HPCur, 0);
        HealthMax = data.HpMax;
        Armour = data.ShieldCur;
        ArmourMax = data.ShieldMax;
        Down = data.serverDead == GameEnum.CharDeadState.NearDead;
        Out = data.serverDead == GameEnum.CharDeadState.Dead;
        V3 at = player.nodeTrans.Position;
        (X, Z) = (at.X, at.Z);
    }
}
