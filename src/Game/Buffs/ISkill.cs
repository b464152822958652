namespace LastCamp.Game.Buffs;

/// <summary>What an ultimate skill can be asked for, be it active or passive.</summary>
public interface ISkill
{
    float liftTime { get; set; }
    bool isCDing { get; set; }
    bool isActiving { get; set; }
    float activeLiftTime { get; set; }

    string SkillActionLabel { get; }

    bool chkCanUseSKill();
    bool UseSkill();
    void onUpdate();
    void onPassiveSkillExecute();
    void Release();
}
