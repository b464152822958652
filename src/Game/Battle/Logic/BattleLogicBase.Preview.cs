namespace LastCamp.Game.Battle;

public abstract partial class BattleLogicBase
{
    bool previewStarted;
    Character? cameraFocusPlayer;

    readonly List<Player> posing = [];

    PathMover? flight;
    Action? flightEnded;

    /// <summary>Shows the map, then the watched player's side, then the other, while everybody poses.</summary>
    protected virtual void StartPreview()
    {
        if (isServer || previewStarted || CameraManager.Instance is not { } view)
            return;
        previewStarted = true;
        cameraFocusPlayer = view.target;
        view.FocusPlayer(null);
        PathMover? free = Map.GetPreviewCameraFreeAnimator(), red = Map.GetPreviewCameraRedAnimator(), blue = Map.GetPreviewCameraBlueAnimator();
        EventCenter.sendForLua(SystemEvent.UI_BAT_PREVIEW_START, (free?.Seconds ?? 0) + (red?.Seconds ?? 0) + (blue?.Seconds ?? 0));
        Show((int)BornType.Free, free, () =>
        {
            // Whoever comes late has his side only by now.
            bool blueFirst = view.targetCamp == (int)BornType.Blue;
            Show(blueFirst ? (int)BornType.Blue : (int)BornType.Red, blueFirst ? blue : red, () =>
                Show(blueFirst ? (int)BornType.Red : (int)BornType.Blue, blueFirst ? red : blue, OnPreviewStopped));
        });
    }

    /// <summary>Whoever has loaded for long comes in during the flight. The camera goes to him when it is over.</summary>
    void OnPlayerCreated(int pvpId)
    {
        if (!previewStarted || CameraManager.Instance is not { target: { } late } view)
            return;
        cameraFocusPlayer = late;
        view.FocusPlayer(null);
        // He has had the camera for a moment.
        if (flight)
            flight.Play();
    }

    void Show(int camp, PathMover? mover, Action next)
    {
        EventCenter.sendForLua(SystemEvent.UI_BAT_PREVIEW_CAMP_CHANGED, camp);
        PlacePreviewPlayer(camp);
        DoPreview(mover, () =>
        {
            RevertPreviewPlayer();
            next();
        });
    }

    /// <summary>Flies the camera once along a path.</summary>
    protected virtual void DoPreview(PathMover? animator, Action? onFinished)
    {
        if (!animator)
        {
            onFinished?.Invoke();
            return;
        }
        flight = animator;
        flightEnded = () =>
        {
            ForgetFlight();
            onFinished?.Invoke();
        };
        animator.At = 0;
        animator.Target = CameraManager.Instance?.mainCameraTrans;
        animator.Ended += flightEnded;
        animator.Play();
    }

    void ForgetFlight()
    {
        if (flight)
            flight.Ended -= flightEnded;
        flight = null;
        flightEnded = null;
    }

    /// <summary>Shows a camp's players in their poses, the watched one in front. For the rules they stay where they are.</summary>
    protected virtual void PlacePreviewPlayer(int camp)
    {
        if (Data.GetCamp(camp) is not { } side || camp is not ((int)BornType.Free or (int)BornType.Blue or (int)BornType.Red))
            return;
        List<M4> poses = camp == (int)BornType.Red ? Map.PreviewRedPoints : Map.PreviewBluePoints;
        if (poses.Count == 0)
            return;
        int first = CameraManager.Instance is { } view && view.targetCamp == camp ? view.targetPvpId : 0;
        if (first >= 1)
            Pose(first);
        foreach (PlayerBattleInfo player in side.players.Values)
        {
            if (player.PvpId != first && player.Status != PlayerBattleStatus.Exited)
                Pose(player.PvpId);
        }
        Objects.ShowAnew();

        void Pose(int pvpId)
        {
            if (Objects.GetCharacterByPvpId(pvpId) is not { } player)
                return;
            player.PoseAt(poses[posing.Count % poses.Count]);
            posing.Add(player);
        }
    }

    protected virtual void RevertPreviewPlayer()
    {
        foreach (Player player in posing)
            player.PoseAt(null);
        posing.Clear();
    }

    protected virtual void StopPreview()
    {
        if (!previewStarted)
            return;
        if (flight)
            flight.Stop();
        ForgetFlight();
        OnPreviewStopped();
    }

    protected virtual void OnPreviewStopped()
    {
        previewStarted = false;
        RevertPreviewPlayer();
        CameraManager.Instance?.FocusPlayer(cameraFocusPlayer as Player);
        cameraFocusPlayer = null;
        EventCenter.sendForLua(SystemEvent.UI_BAT_PREVIEW_STOP);
    }
}
