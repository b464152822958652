namespace LastCamp.Game.Actions.Framework;

public static partial class AFC_Manager
{
    /// <summary>What every command needs that may start another label.</summary>
    const string Transition = "string actionName, int startFrame, int previousFrame, bool chkCancelLv, int skillId";

    /// <summary>Commands that lead on to another action, within this one, or say who may replace it.</summary>
    static AFC_Kind[] Transitions() =>
    [
        new("ActionData", "int actionLayer, int cancelPriority, int actionType, int skillId, float speed, string actionName, bool actionEndToSwitchAct", () => new AFC_ActionData_Cmd()),
        new("ToAction", Transition, ToAction),
        new("ToActionRandom", $"{Transition}, float randomRate", ToActionRandom),
        new("ToActionChkDirPos", "", ToActionChkDirPos),
        new("GotoFrame", "int startFrame, int previousFrame", GotoFrame),
        new("ChkFireBtnToAction", Transition, each: ChkFireBtnToAction),
        new("ChkKeyInputToAction", $"int keyState, int keyDownUp, {Transition}, float? maxTimeToAcion", () => new AFC_ChkKeyInputToAction_Cmd()),
        new("ChkOnGroundToAction", $"{Transition}, bool onGroundHitTest", each: ChkOnGroundToAction),
        new("EvtCharOnJoyMove", "bool changeDir, bool chkToStartMove, bool setAniPosXY, int isNoDashGoToFrame, int isDashGoToFrame, bool checkTargetCamOffset", () => new AFC_EvtCharOnJoyMove_Cmd()),
        new("EvtCharOnJoyUp", "bool stopMove, bool needEvent, bool resSpeed, bool resJumpSpeed, int GoToFrame, bool checkTargetCamOffset", () => new AFC_EvtCharOnJoyUp_Cmd()),
        new("ChkCanAttack", "", each: ChkCanAttack),
        new("ChkCanMove", "", each: static (c, _) => c.Player?.checkCanMove()),
        new("CancelPriority", "int cancelPriority", c => c.action.cancelPriorityLimit = c.Int("cancelPriority")),
        new("ActionOverride", "int sourceAction, string overrideAction", ActionOverride, undo: c => c.Player?.charData.overrideActionDic.Remove(c.Int("sourceAction"))),
        new("AddToUpdate", "", c => (c.Obj as BattleBuilding)?.addToUpdateList(), undo: c => (c.Obj as BattleBuilding)?.delToUpdateList()),
    ];

    /// <summary>Leads on. Hands that get free so take up again what a button is still held for.</summary>
    static void ToAction(AFC_Base_Cmd c)
    {
        Player? player = c.Player;
        if (c.Transit() && player?.charData.currentUpLayerAction == GameEnum.ActionLabel.UpIdle)
            player.checkContinueAimFireBtn();
    }

    /// <summary>Starts the label by chance; the character's own stream of the shared table decides alike everywhere.</summary>
    static void ToActionRandom(AFC_Base_Cmd c)
    {
        if (c.Player is not { } player)
            return;
        int stream = player.charData.PvpId;
        float drawn = stream == 0 ? Chance.Unit() : RandomSeed.inst.GetRandom(stream);
        if (c.Float("randomRate") >= drawn)
            c.Transit();
    }

    /// <summary>The usual end of a timeline: back to standing, or into the gait the held stick asks for.</summary>
    static void ToActionChkDirPos(AFC_Base_Cmd c)
    {
        if (c.Obj is not Character who)
        {
            c.LogNobody(noPlayer: true);
            return;
        }
        c.AllowAnything();
        CharData data = who.charData;
        if (data.dirPos == default)
        {
            who.Act(GameEnum.ActionLabel.Stand);
            return;
        }
        string gait = data.aimState != GameEnum.AimState.Null ? GameEnum.ActionLabel.Walk
            : data.isDashing ? GameEnum.ActionLabel.Dash
            : GameEnum.ActionLabel.Run;
        who.Act(gait, [data.dirPos]);
    }

    static void GotoFrame(AFC_Base_Cmd c)
    {
        int previous = c.Int("previousFrame");
        c.action.GotoFrame(c.Int("startFrame"), previous == -1 ? default : [previous]);
    }

    /// <summary>While the window lasts, a held weapon-change or fire button ends the action.</summary>
    static void ChkFireBtnToAction(AFC_Base_Cmd c, int frame)
    {
        if (c.Player is not { } player)
            return;
        CharData data = player.charData;
        bool fires = data.Btn_Fire || data.Btn_LeftFire;
        if (!data.Btn_CGwp)
        {
            if (!fires)
                return;
            c.AllowAnything();
            c.Transit();
            return;
        }

        c.AllowAnything();
        player.Act(GameEnum.ActionLabel.ChangeWeapon);
        if (!fires)
            return;
        player.onFireBtn(true, false, false);
        // Elsewhere the blow may be over by then, and the change to another weapon makes him let go.
        if (GameSettings.isMultiplayer && player.IsAhead)
            player.GetCmdPart().On_Attack(1, 0);
        if (!player.checkCanMove())
            player.Act(GameEnum.ActionLabel.Stand);
    }

    static void ChkOnGroundToAction(AFC_Base_Cmd c, int frame)
    {
        if (c.Player is not { } player || player.GetMovePart().jumpState != GameEnum.JumpState.JumpOnGround || !player.IsGrounded(false))
            return;
        if (c.Bool("onGroundHitTest"))
            c.action.onHitTest();
        c.Transit();
    }

    static void ChkCanAttack(AFC_Base_Cmd c, int frame)
    {
        if (c.Player is not { } player || !player.charData.Btn_Fire)
            return;
        c.AllowAnything();
        player.onFireBtn(true, player.charData.Btn_LeftFire, false);
    }

    /// <summary>Makes an input start another label than usual; key 1 is the fire button.</summary>
    static void ActionOverride(AFC_Base_Cmd c)
    {
        int source = c.Int("sourceAction");
        if (source == 0)
            return;
        if (c.Player is not { } player)
        {
            c.LogNobody(noPlayer: true);
            return;
        }
        string label = c.Text("overrideAction");
        if (label.Length == 0)
            player.charData.overrideActionDic.Remove(source);
        else if (ActionManager.instance.hasActionID(label))
            player.charData.overrideActionDic[source] = ActionManager.instance.getActionID(label);
        else
            DebugLog.LogError("No overrideAction", label);
    }
}
