namespace LastCamp.Game.Buffs;

/// <summary>Hears what happens to the character that has a buff or a passive skill. Each takes up what concerns it.</summary>
interface IBattleListener
{
    /// <summary>The character was hit.</summary>
    void OnHurt(int attackerPvpId) { }

    /// <summary>The character has hit somebody.</summary>
    void OnAttack(int victimPvpId, SynHurtInfo hurt) { }

    /// <summary>A bullet of the character has struck, and counts.</summary>
    void OnBulletHit(CmdEvt_Char_BulletHit hit) { }

    /// <summary>Somebody in the battle was killed.</summary>
    void OnKill(KillInfo kill) { }

    /// <summary>Somebody in the battle was knocked down.</summary>
    void OnKnockDown(int attackerPvpId, int weaponId, int victimPvpId) { }

    void OnItemBegin(int itemId) { }
    void OnItemUsed(BattleItem item) { }

    /// <summary>Comes after a completed use, too.</summary>
    void OnItemPutAway() { }

    /// <summary>The character has got up without help.</summary>
    void OnSelfRescued() { }
}
