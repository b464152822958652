namespace LastCamp.Game.Actions.Library;

/// <summary>What the swings of a melee weapon share: camera, clip and end.</summary>
public abstract class SwordSwing : PlayerAction
{
    readonly float clipLength;

    public V3 camOffset = new(0.46f, 0.75f, -3.2f);

    protected SwordSwing(float clipLength)
    {
        this.clipLength = clipLength;
        actionType = GameEnum.ActionType.Skill;
    }

    protected virtual string Clip => name;

    protected void Watch() => Rig.SetTargetOffsets(Data.standPivotOffset, camOffset);

    protected void Swing()
    {
        Rig.targetFOV = Data.RunFOV;
        Body.Play(Clip, 0, clipLength, 1, 0, 0, false, false);
        SoundManager.PlayAt(player, GameSoundId.Swing);
    }

    protected void GiveWay() => cancelPriorityLimit = GameEnum.CancelPriority.Stand_Move_Null;

    protected void EndWhenOver()
    {
        if (!isFinish())
            return;
        GiveWay();
        Start(nameof(Stand));
    }

    public override void executeSwichAction()
    {
        Rig.ResetFOV();
        Rig.ResetTargetOffsets();
    }
}
