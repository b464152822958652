/*
 * Connects the events of a character with the methods of one IBattleListener, for the kinds chosen
 * by the To flags. Open registers and remembers the character and the flags; Close removes the
 * listeners and forgets both. Kills and knock-downs go through the common EventCenter dispatcher,
 * the rest through the character's own. The delegates outlast Close, so a later Open uses them
 * again.
 */
namespace LastCamp.Game.Buffs;

/// <summary>The listeners of one buff behaviour or passive skill, made once and removed together.</summary>
sealed class BattleEars(IBattleListener owner)
{
    /// <summary>
    /// One bit for each kind, so that they combine: Hurt | Kill is 9.
    /// </summary>
    [Flags]
    public enum To
    {
        Nothing = 0, Hurt = 1, Attack = 2, BulletHit = 4, Kill = 8, KnockDown = 16, ItemUse = 32, SelfRescue = 64,
    }

    /// <summary>
    /// Made when first needed and then kept, so that Close hands over the same delegate that Open
    /// registered.
    /// </summary>
    DynamicDelegate.Callback<int>? hurt, itemBegin;
    DynamicDelegate.Callback<int, SynHurtInfo>? attack;
    DynamicDelegate.Callback<CmdEvt_Char_BulletHit>? bulletHit;
    DynamicDelegate.Callback<KillInfo>? kill;
    DynamicDelegate.Callback<int, int, int>? knockDown;
    DynamicDelegate.Callback<BattleItem>? itemUsed;
    DynamicDelegate.Callback? itemPutAway, selfRescued;
    Character? who;
    To what;

    /// <summary>Listens, unless it does so already. So a buff that an event renews does not hear the same event again.</summary>
    public void Open(Character who, To what)
    {
        if (this.who == who && this.what == what)
            return;
        // Has to run before who changes, since it finds the old dispatcher through the old
        // character.
        Close();
        this.who = who;
        this.what = what;
        EventDispatcher own = who.GetEvent(), all = EventCenter.eventDispatcher;
        if (what.HasFlag(To.Hurt))
            own.addListener(SystemEvent.CHARACTER_ON_HURT, hurt ??= owner.OnHurt);
        if (what.HasFlag(To.Attack))
            own.addListener(SystemEvent.CHARACTER_ON_ATTACK, attack ??= owner.OnAttack);
        if (what.HasFlag(To.BulletHit))
            own.addListener(CharEvent.Char_ButtleHit, bulletHit ??= owner.OnBulletHit);
        if (what.HasFlag(To.Kill))
            all.addListener(SystemEvent.CHARACTER_ON_KILLED, kill ??= owner.OnKill);
        if (what.HasFlag(To.KnockDown))
            all.addListener(SystemEvent.CHARACTER_ON_KNOCKDOWN, knockDown ??= owner.OnKnockDown);
        // One flag stands for three events, so an owner that hears an item begin also hears
        // whether it was used or put away.
        if (what.HasFlag(To.ItemUse))
        {
            own.addListener(CharEvent.ON_USE_ITEM_BEGIN, itemBegin ??= owner.OnItemBegin);
            own.addListener(CharEvent.ON_USE_ITEM_COMPLETED, itemUsed ??= owner.OnItemUsed);
            own.addListener(CharEvent.ON_USE_ITEM_CANCELLED, itemPutAway ??= owner.OnItemPutAway);
        }
        if (what.HasFlag(To.SelfRescue))
            own.addListener(SystemEvent.ON_RESCUE_SELF_COMPLETE, selfRescued ??= owner.OnSelfRescued);
    }

    public void Close()
    {
        if (who is null)
            return;
        EventDispatcher own = who.GetEvent(), all = EventCenter.eventDispatcher;
        // Goes through all kinds without asking what; for a kind that was never opened the
        // delegate is still null.
        own.removeListener(SystemEvent.CHARACTER_ON_HURT, hurt);
        own.removeListener(SystemEvent.CHARACTER_ON_ATTACK, attack);
        own.removeListener(CharEvent.Char_ButtleHit, bulletHit);
        all.removeListener(SystemEvent.CHARACTER_ON_KILLED, kill);
        all.removeListener(SystemEvent.CHARACTER_ON_KNOCKDOWN, knockDown);
        own.removeListener(CharEvent.ON_USE_ITEM_BEGIN, itemBegin);
        own.removeListener(CharEvent.ON_USE_ITEM_COMPLETED, itemUsed);
        own.removeListener(CharEvent.ON_USE_ITEM_CANCELLED, itemPutAway);
        own.removeListener(SystemEvent.ON_RESCUE_SELF_COMPLETE, selfRescued);
        // Without this, Open with the same character and flags would return early and register
        // nothing.
        who = null;
        what = To.Nothing;
    }
}
