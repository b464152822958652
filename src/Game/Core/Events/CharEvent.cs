namespace LastCamp.Game.Core;

/// <summary>The names of the events on the bus of one world object: commands to a character, and what happens to it.</summary>
[AutoRegistLua]
public static class CharEvent
{
    // Movement notices
    public const string Move_End = nameof(Move_End);
    public const string Move_Step_End = nameof(Move_Step_End);
    public const string Jump_To_Ground = "JumpToGround";
    public const string Jump_Fall = "JumpFall";
    public const string Jump_Rise = "JumpRise";
    public const string Begin_Fall = nameof(Begin_Fall);
    public const string Move_Collide = nameof(Move_Collide);
    public const string Move_Collide_Side = nameof(Move_Collide_Side);
    public const string Syn_NormalState = nameof(Syn_NormalState);

    // Input commands
    public const string OnJoy_Move = nameof(OnJoy_Move);
    public const string OnJoy_Up = nameof(OnJoy_Up);
    public const string On_MoveToPos = nameof(On_MoveToPos);
    public const string On_MoveToPosList = nameof(On_MoveToPosList);
    public const string OnPoint_Move = nameof(OnPoint_Move);
    public const string On_KeyState = nameof(On_KeyState);
    public const string OnTouch_Move = nameof(OnTouch_Move);
    public const string OnMouse_Move = nameof(OnMouse_Move);
    public const string On_Jump = nameof(On_Jump);
    public const string On_Aimming = nameof(On_Aimming);
    public const string On_Attack = nameof(On_Attack);

    // Character state
    public const string ON_HP_CHANGE = nameof(ON_HP_CHANGE);
    public const string On_Hurt = nameof(On_Hurt);
    public const string ON_BUFF_ADD = nameof(ON_BUFF_ADD);
    public const string ON_CLICK_REBORN = nameof(ON_CLICK_REBORN);
    public const string Char_Ladder = nameof(Char_Ladder);
    public const string Char_WallRun = nameof(Char_WallRun);
    public const string Char_ButtleHit = nameof(Char_ButtleHit);
    public const string Char_SkillHit = nameof(Char_SkillHit);
    public const string Char_ButtleBoomHit = nameof(Char_ButtleBoomHit);
    public const string Char_SpringJump = nameof(Char_SpringJump);
    public const string Char_Pos = nameof(Char_Pos);
    public const string Char_Sign = nameof(Char_Sign);
    public const string Char_State_Fix = nameof(Char_State_Fix);
    public const string Char_SyncObjID = nameof(Char_SyncObjID);
    public const string Char_Board = nameof(Char_Board);
    public const string Char_Swimming = nameof(Char_Swimming);

    // Movement and skills
    public const string Char_Move = nameof(Char_Move);
    public const string Char_StopMove = nameof(Char_StopMove);
    public const string Char_FollowTarget = nameof(Char_FollowTarget);
    public const string Char_MoveToPos = nameof(Char_MoveToPos);
    public const string Char_UseSkill = nameof(Char_UseSkill);
    public const string Char_MoveToPosList = nameof(Char_MoveToPosList);
    public const string Char_MoveToPosWithoutPathFinder = nameof(Char_MoveToPosWithoutPathFinder);
    public const string Char_Melee_Hit = nameof(Char_Melee_Hit);
    public const string Char_BE_DEAD = nameof(Char_BE_DEAD);

    // Bot control
    public const string Start_AI = nameof(Start_AI);
    public const string Stop_AI = nameof(Stop_AI);
    public const string Paused_AI = nameof(Paused_AI);
    public const string Continue_AI = nameof(Continue_AI);

    // Other
    public const string BagOperation = nameof(BagOperation);
    public const string Char_KA_ZHU = nameof(Char_KA_ZHU);
    public const string ParachutingBreak = nameof(ParachutingBreak);
    public const string Char_OnCameraFocusChanged = "Char_OnCameraFocus";
    public const string ON_USE_ITEM_BEGIN = nameof(ON_USE_ITEM_BEGIN);
    public const string ON_USE_ITEM_COMPLETED = nameof(ON_USE_ITEM_COMPLETED);
    public const string ON_USE_ITEM_CANCELLED = nameof(ON_USE_ITEM_CANCELLED);
}
