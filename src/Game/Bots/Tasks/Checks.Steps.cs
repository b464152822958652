namespace LastCamp.Game.Bots;

static partial class Checks
{
    static Check[] Steps =>
    [
        new("ChangeState_AI", static (b, state) =>
        {
            CharData data = b.charData;
            if (data.aIState != GameEnum.AIState.Attack && (data.Btn_Fire || data.Btn_LeftFire))
            {
                b.GetCmdPart().On_Attack(0, 0);
                b.GetCmdPart().On_KeyState(GameEnum.KeyInput.Skill_1, 0, 0);
            }
            data.aIState = (GameEnum.AIState)(int)state;
            return true;
        })
        {
            Setting = "State",
            Kind = typeof(GameEnum.AIState),
            Otherwise = static (b, state) =>
            {
                if ((int)state != (int)GameEnum.AIState.WaitForReborn)
                    return false;
                if (b is not null)
                    b.charData.aIState = GameEnum.AIState.WaitForReborn;
                return true;
            },
        },
        new("ChangeTargetToTheMostHurt_AI", static (b, _) =>
        {
            if (b.charData.mostHurtMePvpId != -1 && ObjManager.Instance.GetCharacterByPvpId(b.charData.mostHurtMePvpId) is { } worst
                && worst.charData.camp != b.charData.camp)
                b.FocusTarget = worst;
            return true;
        }),
        new("StopMove_AI", static (b, _) =>
        {
            b.GetCmdPart().On_Joy_Up(false);
            return true;
        }),
        new("Jump_AI", static (b, _) =>
        {
            b.GetCmdPart().On_Jump(1);
            return true;
        }),
        new("WaitBaseActionFinish_AI", static (b, id) => b.charData.currentBaseAction != Label(id)) { Setting = "baseActionId", Kind = typeof(GameEnum.BaseActionId), Usual = (int)GameEnum.BaseActionId.UseItem, No = TaskResult.Running },
        new("WaitUpActionFinish_AI", static (b, id) => b.charData.currentUpLayerAction != Label(id)) { Setting = "baseActionId", Kind = typeof(GameEnum.BaseActionId), Usual = (int)GameEnum.BaseActionId.UseItem, No = TaskResult.Running },
        new("WaitAddActionFinish_AI", static (b, id) => b.charData.currentAddLayerAction != Label(id)) { Setting = "baseActionId", Kind = typeof(GameEnum.BaseActionId), Usual = (int)GameEnum.BaseActionId.UseItem, No = TaskResult.Running },
    ];

    static string Label(float id) => ActionManager.instance.getActionLabelById((int)id);
}
