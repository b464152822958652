namespace LastCamp.Game.Buffs;

/// <summary>
/// Base of the behaviours that do something. It remembers what they put on the holder and takes it off again, keeps their listeners, and
/// tells the HUD that they are at work. Those that listen are <see cref="IBattleListener"/> themselves.
/// </summary>
abstract class BuffBehaviour : BuffOneProp
{
    readonly StatChanges changes = new();
    readonly BattleEars? ears;
    bool shown;

    protected BuffBehaviour() => ears = this is IBattleListener listener ? new BattleEars(listener) : null;

    protected GameEnum.BuffPropType Kind => (GameEnum.BuffPropType)buffPropType;
    protected Character? Holder => buff.character;
    protected Player? Player => buff.character as Player;
    protected CharData Data => buff.character!.charData;
    protected int Me => Data.PvpId;

    /// <summary>How often the buff is stacked; 0 when its row does not stack.</summary>
    protected int Count => buff.curAddCount;

    protected static ObjManager Registry => ObjManager.Instance;
    protected static int Now => ObjManager.CurrRenderFrameId;

    public override void onClearBuff(bool reSetLiftTimeClear)
    {
        changes.TakeBack();
        if (!reSetLiftTimeClear)
            ears?.Close();
    }

    public override void onRecycle()
    {
        ears?.Close();
        shown = false;
    }

    public override void onRelease() => ears?.Close();

    protected void Add(Stat stat, int amount, int key = 0)
    {
        if (Holder is { } who)
            changes.Add(who, stat, amount, key);
    }

    /// <summary>Adds a gun value for some classes of guns, or for all when none is listed.</summary>
    protected void AddForGuns(Stat stat, int amount, int[] gunTypes)
    {
        if (gunTypes.Length == 0)
            Add(stat, amount);
        foreach (int type in gunTypes)
            Add(stat, amount, type);
    }

    protected void TakeBack() => changes.TakeBack();

    protected void Listen(BattleEars.To what)
    {
        if (Holder is { } who)
            ears!.Open(who, what);
    }

    /// <summary>The usual amount: a start, and a step for each time the buff is stacked.</summary>
    protected int Scaled(int[] values) => values.Length > 1 ? values[0] + Count * values[1] : values[0];

    /// <summary>An amount that grows with each execution by step times stack.</summary>
    protected int Grown(int start, int step) => start + buff.Growth * step;

    /// <summary>An id that moves on with the stack.</summary>
    protected int StackedId(int[] values) => values.Length > 1 ? values[0] + values[1] * (Count - 1) : values[0];

    protected static int At(int[] values, int index) => index < values.Length ? values[index] : 0;

    /// <summary>Adds another buff to somebody; a caster of 0 is the receiver.</summary>
    protected static Buff? Grant(Character to, int buffId, int caster) => to.GetBuffPart().addBuff(buffId, caster, 0);

    /// <summary>The same for whoever stands near enough, which only the side that decides the battle can tell.</summary>
    protected static void GrantNear(Player to, int buffId, int caster) => SyncServerGameFrame.Instance?.addCreatBuff(to.charData.PvpId, buffId, caster);

    /// <summary>Frames of a time in milliseconds.</summary>
    protected static int Frames(int milliseconds) => (int)MathF.Round(milliseconds * GameSettings.Instance.FixFrameRate / 1000f);

    /// <summary>The weapon is of a listed class, or none is listed.</summary>
    protected static bool IsListed(int weaponId, int[] types) => types.Length == 0 || types.Contains(weaponId / 100000);

    /// <summary>The gun in the player's hands is of a listed class, or none is listed.</summary>
    protected static bool HoldsListed(Player player, int[] types) => types.Length == 0 || HoldsGunOf(player, types);

    /// <summary>There is a gun in the player's hands, of a listed class if there is a list.</summary>
    protected static bool HoldsGunOf(Player player, int[] types) =>
        player.weaponSystem.getActiveGun() is { } gun && (types.Length == 0 || types.Contains((int)gun.getGunType()));

    protected static bool IsOutsideZone(Character who) => PoisonCircleManager.Instance is { } zone && !zone.InCircle(who);

    /// <summary>Shows the player in view that the behaviour is at work, as long as it is.</summary>
    protected void Show(bool atWork)
    {
        if (atWork == shown || Holder is not { } who || !who.isCamTarget())
            return;
        shown = atWork;
        EventCenter.sendForLua(SystemEvent.ON_RAVLEN_BUFF_UI_EFFECT, buff.buffData!.BuffId, RavlenPart.KeepingUIEffectId, atWork);
    }

    /// <summary>Shows the player in view that the behaviour has just worked.</summary>
    protected void Flash()
    {
        if (Holder is { } who && who.isCamTarget())
            EventCenter.sendForLua(SystemEvent.ON_RAVLEN_BUFF_UI_EFFECT, buff.buffData!.BuffId, RavlenPart.SingleUIEffectId);
    }

    /// <summary>The player in view is this character or of its camp. Only on screens, never on the battle server.</summary>
    protected static bool IsOnWatchedSide(Character who) =>
        !GameSettings.IsServerPort && (who.isCamTarget() || CameraManager.Instance?.target is { charData: { } seen } && seen.camp == who.charData.camp);
}
