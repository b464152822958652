/*
 * Shows and plays what a buff's row names, and clears it away again. buffEffect runs on every
 * execution, so it creates only what is not there yet; clearbuffEffect recycles the effects and
 * forgets them.
 */
namespace LastCamp.Game.Buffs;

// What is seen and heard of a buff.
public sealed partial class Buff
{
    PoolRef<EffectBase> shown, onScreen;
    PoolRef<Linker_PosRotate> follows;

    public EffectBase? effect => shown.Item;
    public EffectBase? uiEffect => onScreen.Item;

    /// <summary>Shows the effect on the holder, and the one on the screen of who plays or watches it.</summary>
    public void buffEffect()
    {
        if (GameSettings.IsServerPort || buffData is not { } row || character is not { } holder)
            return;
        if (row.EffectId != 0 && effect is null)
        {
            EffectBase made = ObjManager.Instance.CreatEffectById(row.EffectId, null, GameEnum.EffectType.Effect, true);
            Linker_PosRotate linker = BattlePool.get<Linker_PosRotate>(nameof(Linker_PosRotate)).initData(made, holder);
            holder.GetLinkJudgePart().addLinker(linker);
            made.checkInView();
            shown = new PoolRef<EffectBase>(made);
            follows = new PoolRef<Linker_PosRotate>(linker);
        }
        // An effect that ends by itself is not kept, so clearing leaves it alone and the next
        // execution shows it again.
        if (uiEffect is null && BodyEffects.ShowOnScreen(holder, row.UIEffectId) is { } screen && !screen.hasAutoDeadTime())
            onScreen = new PoolRef<EffectBase>(screen);
    }

    public void buffSound()
    {
        if (buffData is { SoundId: not 0 } row)
            SoundManager.PlaySound(row.SoundId, character?.GetAudioGameObj(), true);
    }

    public void clearbuffEffect()
    {
        // The linker goes before the effect it moves. Dropping the references afterwards makes a
        // repeated call harmless, which matters because Finish and onRecycle both lead here.
        follows.Item?.dispose();
        effect?.recycleSelfImm();
        uiEffect?.recycleSelfImm();
        follows = default;
        shown = onScreen = default;
    }
}
