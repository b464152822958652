namespace LastCamp.Game.Actions.Framework;

/// <summary>Something lives as long as a character does, like buffs that end with whoever cast them.</summary>
public sealed class JudgeCharacterDead : Judge
{
    readonly DynamicDelegate.Callback died;
    Character? character;
    bool isOver;

    public JudgeCharacterDead() => died = OnDied;

    public JudgeCharacterDead initData(Character? character)
    {
        this.character = character;
        isOver = false;
        character?.GetEvent().addListener(CharEvent.Char_BE_DEAD, died);
        return this;
    }

    public override bool judge() => !isOver && character is not null && !character.IsDeadState();

    protected override void Forget()
    {
        character?.GetEvent().removeListener(CharEvent.Char_BE_DEAD, died);
        character = null;
    }

    void OnDied()
    {
        isOver = true;
        character?.GetEvent().removeListener(CharEvent.Char_BE_DEAD, died);
    }
}
