namespace LastCamp.Game.Actions.Framework;

/// <summary>Carries what holds for the whole action; does nothing on its frame.</summary>
sealed class AFC_ActionData_Cmd : AFC_Base_Cmd
{
    public override void onInit()
    {
        action.speed = Float("speed");
        action.defultPriority = Int("cancelPriority");
        action.actionType = (GameEnum.ActionType)Int("actionType");
        action.actionLayer = Int("actionLayer");
        action.skillActionId = Int("skillId");
    }
}
