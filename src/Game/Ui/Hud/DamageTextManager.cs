namespace LastCamp.Game.Ui;

/// <summary>Lets numbers fly off whoever is hit. Their colour tells which armour took the hit, or what kind of hit it was.</summary>
[AutoRegistLua]
public sealed class DamageTextManager : SingletonT<DamageTextManager>
{
    const string Path = "View/DamageText/TextDamageManager_SCREENSPACE";
    const string Normal = "normal", Critical = "critical", Plain = "default";
    const float Aside = 50;

    public Node? textManagerObj;
    public DamageNumbers? textManager;
    public bool inited;

    bool asked;

    /// <summary>Called at the start of every battle; the numbers of the first one serve all others.</summary>
    public void Init()
    {
        if (GameSettings.IsServerPort || Peer.Current.Headless || asked)
            return;
        asked = true;
        GameAssetManager.Instance?.LoadAsset<Template>(Path, OnLoaded);
    }

    public void ShowDamageInfo(SynHurtInfo info, Player victim)
    {
        string? style = !info.hitShield ? Plain : (int)victim.GetBagPart().getArmorLv() switch
        {
            0 or 1 => "white",
            2 => "blue",
            3 => "purple",
            4 => "orange",
            _ => null,
        };
        if (style is not null)
            Show(info, victim, info.ignoreArmorDamage, info.hitShield, info.isBreakShield, info.hitpos == GameEnum.HitPos.Head ? Critical : Normal, style);
    }

    public void ShowPenetrateDamageInfo(SynHurtInfo info, Player victim) => Show(info, victim, 0, false, false, Normal, "penetrate");
    public void ShowKickDamageInfo(SynHurtInfo info, Player victim) => Show(info, victim, 0, false, false, Normal, "kick");

    public void ShowTargetDamageInfo(Node target, V3 hitPosition, int value, bool isDie)
    {
        if (!inited || textManager is not { } numbers)
            return;
        numbers.Offset = new V2(Aside, hitPosition.Y - target.Position.Y);
        numbers.Add(0, false, false, isDie, value, target, Normal, Plain);
    }

    /// <summary>What was more than the victim had left is not shown.</summary>
    void Show(SynHurtInfo info, Player victim, int ignored, bool hitShield, bool breaksShield, string stack, string style)
    {
        if (!inited || textManager is not { } numbers)
            return;
        CharData data = victim.charData;
        float height = victim.cameraCtrl ? victim.cameraCtrl.targetFocusHeight : data.curBodyHeight;
        if (data.serverDead == GameEnum.CharDeadState.NearDead)
            height /= 2;
        numbers.Offset = new V2(Aside, height);
        numbers.Add(ignored, hitShield, breaksShield, data.serverDead == GameEnum.CharDeadState.Dead, info.damage - ignored + Math.Min(info.hpCur, 0),
            victim.nodeTrans, stack, style);
    }

    void OnLoaded(Asset?[] assets)
    {
        asked = false;
        if (assets.Length == 0 || assets[0] is not Template template || template.Copy() is not { } made)
            return;
        asked = true;
        made.KeepOnLoad = true;
        made.Active = true;
        textManagerObj = made;
        textManager = made.Get<DamageNumbers>();
        inited = textManager is not null;
    }
}
