namespace LastCamp.Game.Actions.Framework;

/// <summary>Plays a clip as soon as the present one of its layer ends, even when another action runs by then.</summary>
sealed class AFC_PlayAniOnAniEnd_Cmd : AFC_Base_Cmd
{
    Follower? last;

    public override void execute()
    {
        int layer = Int("aniLayer");
        if (layer > GameEnum.ActionLayer.AddLayer || Obj is not { } who || who.getAniPartByLayer(layer) is not { } part)
            return;
        // The command may serve somebody else before the clip ends, so each wait has its own memory.
        if (last is null || last.Waits)
            last = new Follower(this);
        last.WaitFor(who, part);
    }

    sealed class Follower
    {
        readonly AFC_PlayAniOnAniEnd_Cmd command;
        readonly Action ended;
        ObjBase? who;
        AniPart? part;

        internal Follower(AFC_PlayAniOnAniEnd_Cmd command)
        {
            this.command = command;
            ended = onEndAction;
        }

        internal bool Waits => part?.endAniAction == ended;

        internal void WaitFor(ObjBase owner, AniPart layer)
        {
            who = owner;
            part = layer;
            layer.endAniAction = ended;
        }

        void onEndAction()
        {
            if (who is not { isRecycleState: false } || part is null)
                return;
            who.setAniSpeed(command.Float("speed"), command.Int("aniLayer"));
            part.Play(command.Text("aniName"), command.Float("startTime"), command.Float("totalTime"), 1, command.Float("blendTime"),
                command.Int("loop"), command.Bool("dontRePlaySameAni"), false);
        }
    }
}
