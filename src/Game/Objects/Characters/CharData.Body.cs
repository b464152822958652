namespace LastCamp.Game.Objects;

public sealed partial class CharData
{
    public float BodyRotateSpeed = 8; // how fast the shown body turns after the character
    public float DeadBoxHeight; // where the dead box lies, 0 for the ground
    public int ShieldStore; // armour points kept for later by a buff
    public int Life_Total_Frame; // logic frames lived
    public GameEnum.ItemQuality FakeArmor = GameEnum.ItemQuality.Null; // quality of the armour that every character is born with
    public int DecomposeCount;
    public GameEnum.CharDeadState serverDead;
    public int deadBoxPvpId; // battle id prepared for the dead box
    public int coinPvpId; // battle id prepared for the dropped coins
    public readonly List<int> hideAvatarPartIDList = [];
    public int avatarId;
    public bool changWeaponNoAni; // the next weapon change plays no animation
    public float BodyHeight = 1.9f;
    public float charBodyH_Sub; // taken off the height of the capsule
    public float CharGroundOffset = 0.02f; // our capsules float this far above the floor
    public float groundOffset = -0.15f; // of the crouching camera
    public float curBodyHeight = 1.9f;
    public float Radius = 0.25f;

    public float noBattleTime = 3; // seconds without a hit before breathing recovery
    public int BreathingRecover = 15; // hit points a second
    public int ArmorType = 1;
    public int bornSuperArmLevel; // hits of a lower level do not interrupt
    public int curSuperArmLevel;
    public int Combo;
    public int LastComboFrame;

    public int StaminaMax;
    public int StaminaCur;
    public int StaminaRecover = 80; // a second, while nothing costs stamina
    public int StamCost_WallRun = 90;
    public int StamCost_Dash = 100;
    public bool needCostDash;
    public int StamCost_Jump = 100;
    public int StamCost_DoubleJump = 100;
    public int StamCost_Roll = 1000;
    public int StamCost_Sliding = 300;

    public int AngerMax = 10000; // charge of the ultimate skill
    int angerCur;
    public int AngerRecover = 33; // a second
    public int DamageAngerRecover = 6; // for each point of damage dealt
    public float skillSpeed; // cooldowns last 2 - skillSpeed times as long
    public int ActiveSkillId;
    public int ActiveSkillCloseFrame; // logic frames until the skill opens again
    public int PassiveSkillId;
    public int UltimateSkillId;
    public int UltimateSkillCloseFrame; // meanwhile no anger is gained
    public int extraPassiveSkillId1;
    public int extraPassiveSkillId2;
    public int ravlenBuffId1;
    public int ravlenBuffId2;
    public int ravlenBuffId3;
    public int ravlenWeaponBuffId;
    int specialWeaponId;

    public int ImmuneCtrlPer; // 1/10000 by which control effects are shortened
    public int BombRadiusPer; // 1/10000 of explosion radius
    public int MeleeCritPer; // 1/10000
    public int IgnoreArmorPer; // 1/10000 of the absorbed armour that wounds all the same

    // The look of a hit
    public float Hurt_EdgeWidth = 0.8f;
    public float Hurt_EdgePower = 1.6f;
    public float Hurt_BlinkTime = 0.1f; // seconds
    public Color Hurt_color = new(1.9727871f, 0.0839484f, 0.0839484f, 1); // brighter than 1
}
