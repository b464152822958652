namespace LastCamp.Game.Objects;

/// <summary>Reels from a hit; the reaction's end brings the character back on its feet.</summary>
public sealed class Char_Hurt(StateMachine<Character> machine) : CharacterState(machine, GameEnum.CharState.Char_Hurt)
{
    public override void Enter(object? param) => HitReaction.Play(Char, dead: false);

    public override void Leave()
    {
        Char.GetSkillPart().stopFrameOver(true, true);
        Char.StopShockCrampFrame();
        Data.isNumb = false;
        Data.hurtActionLabel = "";
        Data.hurtAddToStopFrame = 0;
    }

    public override void OnEvent(string nEventID, CmdEvtBase evtBase)
    {
        if (evtBase is CmdEvt_On_Hurt)
            HitReaction.Play(Char, dead: false);
        else if (evtBase is CmdEvt_KeyState { keyType: GameEnum.KeyInput.Skill_1, value2: not CmdEvt_KeyState.NotReady })
            UseSkill();
        else if (evtBase is CmdEvt_KeyState { keyType: GameEnum.KeyInput.CgWeapon } choice)
            ChooseForLater(choice.value1);
    }

    /// <summary>Some skills break a character free.</summary>
    void UseSkill()
    {
        if (Char.GetSkillPart().ActiveSkill is not { skillitem: { OnHurtCanUse: true } row } skill || Data.currentBaseAction == row.ActionLabel || !skill.chkCanUseSKill())
            return;
        GoIdle(ownAction: false);
        skill.UseSkill();
    }
}
