namespace LastCamp.Game.Buffs;

/// <summary>What active, ultimate and passive skills have in common, so that characters, bots and the HUD treat them alike.</summary>
public interface ISkill
{
    int skillId { get; set; }

    /// <summary>Seconds of cooldown left, and of the whole cooldown.</summary>
    float liftTime { get; set; }
    float maxTime { get; set; }
    bool isCDing { get; set; }

    /// <summary>Seconds that the skill goes on working.</summary>
    float activeLiftTime { get; set; }
    bool isActiving { get; set; }
    bool isPassiveSkill { get; set; }

    void Release();

    /// <summary>One logic frame.</summary>
    void onUpdate();

    /// <summary>Applies a skill that works by itself.</summary>
    void onPassiveSkillExecute();

    bool chkCanUseSKill();
    bool UseSkill();
    string SkillActionLabel();
}
