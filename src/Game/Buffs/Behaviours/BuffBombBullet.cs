namespace LastCamp.Game.Buffs;

/// <summary>Every shot that hits an enemy goes off like a small grenade, which also hurts those near the victim.</summary>
sealed class BuffBombBullet : BuffBehaviour, IBattleListener
{
    /// <summary>Kinds of damage above this are guns, so a blast sets off no further one.</summary>
    const int LastOtherDamage = 40000;

    public override void onExecute() => Listen(BattleEars.To.Attack);

    public void OnAttack(int victimPvpId, SynHurtInfo hurt)
    {
        if (Holder is null || (int)hurt.type <= LastOtherDamage || !IsListed(hurt.weaponId, Value2)
            || Registry.GetCharacterByPvpId(victimPvpId) is not { } victim)
            return;
        float reach = Value1[0] / 10000f;
        List<Player> players = Registry.playerOnList;
        for (int i = 0; i < players.Count; i++)
        {
            Player player = players[i];
            if (player.IsDeadState() || player.charData.serverDead == GameEnum.CharDeadState.Dead || player.charData.camp == Data.camp)
                continue;
            if (player == victim || (SimMath.Distance(player.nodeTrans.Position, victim.nodeTrans.Position) <= reach && IsOpen(player, victim)))
                DamageHelper.Battle_DefaultMode_GrenadeDamage(Value1[1], Me, player, hurt.weaponId);
        }
    }

    static bool IsOpen(Player from, Player to) => IsOpen(from, to, HumanBone.Spine) || IsOpen(from, to, HumanBone.Head);

    static bool IsOpen(Player from, Player to, HumanBone bone) =>
        !PhysicsHelper.Linecast(from.getBodyTransform(bone).Position, to.getBodyTransform(bone).Position, LayerHelper.GetGrenadeBarrierLayerMask());
}
