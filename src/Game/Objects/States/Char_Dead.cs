namespace LastCamp.Game.Objects;

/// <summary>Dead. The body still reacts to hits while it flies.</summary>
public sealed class Char_Dead(StateMachine<Character> machine) : CharacterState(machine, GameEnum.CharState.Char_Dead)
{
    const float ForceSeconds = 8;
    const int KnockOutEffect = 9020;

    float deadTime;

    public override void Enter(object? param)
    {
        ActAnyway(GameEnum.ActionLabel.UpIdle);
        ActAnyway(GameEnum.ActionLabel.AddIdle);
        Owner?.weaponSystem.UnEquipGrenade();
        Char.AniPlay(GameEnum.ActionLabel.OverIdle, 0, 1, 1, 0, GameEnum.ActionLayer.OverLayer);
        GreyView(true);
        // His own eye is so near that it would fill his picture.
        if (!Char.isCamTarget())
            BodyEffects.Leave(Char, KnockOutEffect);
        switch (Data.currentBaseAction)
        {
            case GameEnum.ActionLabel.NearDeath or GameEnum.ActionLabel.NearDeathMove or GameEnum.ActionLabel.BeRescued or GameEnum.ActionLabel.RescueSelf:
                ActAnyway(GameEnum.ActionLabel.Dead);
                break;
            case GameEnum.ActionLabel.HurtLie or GameEnum.ActionLabel.Dead:
            // He lands, or lies already. Whose flight has ended with his life falls anew, or he would never come to rest.
            case GameEnum.ActionLabel.HurtUp when Data.isLie || Char.GetMovePart().jumping:
                break;
            default:
                Data.hurtActionLabel = GameSettings.Instance.DeadHitData;
                Data.hurtDir = Char.trans.Euler.Y;
                ActAnyway(GameEnum.ActionLabel.HurtUp);
                if (GameSettings.Instance.UseNetSyncState && GameSettings.isMultiplayer && !GameSettings.IsServerPort)
                    deadTime = ForceSeconds;
                break;
        }
    }

    public override void Update()
    {
        if (deadTime <= 0)
            return;
        deadTime -= GameSettings.Instance.fixDeltaTime;
        if (deadTime > 0)
            return;
        deadTime = 0;
        if (Data.currentBaseAction != GameEnum.ActionLabel.Dead)
            ActAnyway(GameEnum.ActionLabel.Dead);
    }

    public override void Leave()
    {
        GreyView(false);
        deadTime = 0;
    }

    public override void OnEvent(string nEventID, CmdEvtBase evtBase)
    {
        if (evtBase is CmdEvt_On_Hurt)
            HitReaction.Play(Char, dead: true);
    }

    void GreyView(bool on)
    {
        // In a replay one only looks on.
        if (CameraManager.Instance?.targetPvpId != Data.PvpId || SyncClientGameFrame.Instance is FollowingFrames)
            return;
        if (on)
            CameraEffectManager.Gray(0);
        else
            CameraEffectManager.CancelGray(0);
    }
}
