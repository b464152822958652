namespace LastCamp.Game.World;

/// <summary>Marks where a test or training map wants a player, and which.</summary>
public sealed class PlayerDisplay : Component
{
    /// <summary>0 for nobody.</summary>
    public int CharacterId = Character.Usual;

    public GameEnum.CtrlType ctrlType = GameEnum.CtrlType.NetCtrl;

    /// <summary>The person at this device, with his own character.</summary>
    public bool isMyPlayer;

    public int camp = 1;
    public bool hasWeapon = true;
    public int mainWeapon_1 = 201101000;
    public GameEnum.AiTree AiTree;

    /// <summary>Armour to begin with, without an item.</summary>
    public GameEnum.ItemQuality ArmorQuality = GameEnum.ItemQuality.Null;

    public string getAiTree() => AiTree == GameEnum.AiTree.MoveAI ? "Character/AIState_JustMove" : "Character/AIState_Team_Easy";

    public int getArmorItemID() => ArmorQuality switch
    {
        GameEnum.ItemQuality.white0 or GameEnum.ItemQuality.green1 => 300100001,
        GameEnum.ItemQuality.bule2 => 300100002,
        GameEnum.ItemQuality.purple3 => 300100003,
        GameEnum.ItemQuality.orange4 => 300100004,
        _ => 0,
    };
}
