/*
 * Plays emote clips through one replaceable slot of the animator. PlayAnim requests a clip by its
 * path, ShowClip puts it into the slot and starts it, and OnAnimPlayFinished then runs the
 * caller's callback. The path, callback and request fields describe one clip at a time, so they
 * have to change together.
 */
namespace LastCamp.Game.Objects;

// Clips that are played for whoever looks on.
public partial class Player
{
    string currentAnimPath = "";
    Action? animEnded;
    GameAssetRequest? animRequest;

    /// <summary>Starts an emote of the character.</summary>
    public void PlayForView(int id) => ActAnyway(GameEnum.ActionLabel.Display, [id]);

    public void SyncPlayAnim(int id)
    {
        // Asks for the emote by command, and only while he stands, crouches or is already showing
        // one.
        if (GetCurStateID() is GameEnum.CharState.Char_Idle or GameEnum.CharState.Char_Crouch
            && charData.currentBaseAction is GameEnum.ActionLabel.Stand or GameEnum.ActionLabel.Crouch or GameEnum.ActionLabel.Display)
            GetCmdPart().On_KeyState(GameEnum.KeyInput.DisplayAction, id, 0);
    }

    public void PlayAnim(int id, Action? callback)
    {
        if (ExcelData.CharacterAction.TryGetValue(id, out ExcelData.CharacterActionItem? row))
            PlayAnim(row.AnimPath, callback);
        else
            DebugLog.LogError("No such emote:", id);
    }

    /// <summary>Plays a clip in the body's replaceable slot.</summary>
    public void PlayAnim(string path, Action? callback)
    {
        if (path.Length == 0)
        {
            DebugLog.LogError("An emote needs a path");
            return;
        }
        // The same clip is shown again from the request already held; while that is still loading,
        // the call does nothing.
        if (path == currentAnimPath)
        {
            if (animRequest?.IsLoadComplete() != true)
                return;
            ShowClip(animRequest.GetAsset(0) as Clip);
            callback?.Invoke();
            return;
        }
        // The old request is given back before its field is overwritten, since nothing else here
        // holds it.
        animRequest?.Unload();
        currentAnimPath = path;
        // Stored before the load begins, so that it is in place whenever the clip arrives.
        animEnded = callback;
        animRequest = GameAssetManager.Instance?.LoadAsset<Clip>(path, OnAnimLoadFinished);
    }

    void OnAnimLoadFinished(EngineObject?[] loaded) => ShowClip(loaded.Length > 0 ? loaded[0] as Clip : null);

    void ShowClip(Clip? clip)
    {
        // An empty or unsuitable load result arrives here as null, and then nothing is played.
        if (!clip || !animator)
            return;
        animator.SetClip("Win", clip);
        AniPart layer = GetAniBasePart();
        layer.Play(GameEnum.ActionLabel.Display, 0, clip.Length, 1, 0, 1, false, false);
        layer.endAniAction = OnAnimPlayFinished;
    }

    void OnAnimPlayFinished()
    {
        Action? ended = animEnded;
        // Cleared before the call, because the callback may start another emote and set this field
        // anew; clearing afterwards would wipe out the new callback.
        animEnded = null;
        ended?.Invoke();
    }

    /// <summary>
    /// A callback still waiting is dropped here without being run.
    /// </summary>
    public void RecycleAnim()
    {
        // The clip's own request ends here, and a pooled body must not keep it.
        animator?.SetClip("Win", null);
        currentAnimPath = "";
        animEnded = null;
        animRequest?.Unload();
        animRequest = null;
    }
}
