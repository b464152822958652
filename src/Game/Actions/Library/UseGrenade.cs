namespace LastCamp.Game.Actions.Library;

/// <summary>
/// Holding a grenade ready and throwing it when the fire button is let go. The thrower sees where it will fly. All
/// times count on logic frames, so that it leaves the hand on the same frame everywhere.
/// </summary>
public sealed class UseGrenade : ThrowAction
{
    const int maxCount = 90;
    const float interval = 1 / 30f;
    const float rayRadius = 0.05f;
    const int ThrowLine = 55;

    readonly List<V3> trajectoryPoints = new(maxCount + 1);
    Grenade? grenade;
    bool fire;
    bool animPlay;
    V3 direction;
    float fireReadyDelay;
    float fireThrowDelay;
    string curAnim = "";

    /// <summary>The arm is back and the button still held: only now may the throw be changed between high and low.</summary>
    public bool Ready => fireReadyDelay <= 0 && !fire;

    /// <summary>It waits for its thrower between the two.</summary>
    internal override int FramesLeft => grenade is null ? 0 : (int)MathF.Ceiling((Math.Max(fireReadyDelay, 0) + (fire ? fireThrowDelay + Step : 0)) / Step);

    string WindUp => Data.GrenadeLowMode ? "Throw_Grenade_StartLow" : "Throw_Grenade_StartHigh";

    public override void GotoFrame(int frame, ActionParams args)
    {
        base.GotoFrame(frame, args);
        CheckState();
        grenade = Weapons.ActiveGrenade;
        fire = animPlay = false;
        fireReadyDelay = 0;
        if (grenade is null)
            return;

        HoldReady(ThrowLine);
        fireThrowDelay = 0.133f;
        PullBack(Step * frame);
        SoundManager.PlayAt(player, GameSoundId.GrenadePin);
    }

    void PullBack(float from)
    {
        fireReadyDelay = (grenade!.grenadeData?.ReadyDelayTime ?? 0) / 1000f;
        curAnim = WindUp;
        player.AniPlay(curAnim, from, 1, 1 / MathF.Max(fireReadyDelay, Step), 0.15f, ThrowLayer);
    }

    public override void Update()
    {
        base.Update();
        if (grenade is null || grenade != Weapons.ActiveGrenade)
        {
            Start(nameof(UpIdle));
            return;
        }
        fire |= !Data.Btn_Fire;
        CheckState();
    }

    public override void LateUpdate()
    {
        if (grenade is null)
            return;
        player.nodeTrans.Rotation = Turn;
        if (!fire && curAnim != WindUp)
            PullBack(0);
        if (fireReadyDelay > 0)
            fireReadyDelay -= Step;
        else if (fire)
            Throw();
        else
            base.LateUpdate();
    }

    public override void Show(float seconds)
    {
        if (grenade is not null && (fireReadyDelay > 0 || !fire))
            DrawTrajectoryPoints();
    }

    void Throw()
    {
        if (!animPlay)
        {
            animPlay = true;
            player.AniPlay(Data.GrenadeLowMode ? "Throw_Grenade_EndLow" : "Throw_Grenade_EndHigh", 0, 1, 2, 0, ThrowLayer);
            ShowEffects(line: false, marker: false);
        }
        if (fireThrowDelay > 0)
            fireThrowDelay -= Step;
        else
            GrenadeFire();
    }

    Q Turn => SimMath.Euler(0, Data.cameraAngleH, 0);

    /// <summary>Where the grenade leaves the hand.</summary>
    V3 Origin
    {
        get
        {
            V3 offset = Data.GrenadeLowMode ? Data.LowGrenadeOffset : Data.GrenadeOffset;
            return player.nodeTrans.Position + Turn * offset with { Y = 0 } + new V3(0, offset.Y + 0.8f * Data.curBodyHeight, 0);
        }
    }

    /// <summary>The way the grenade leaves the hand, with its height and reach for each unit of speed.</summary>
    (V3 Ahead, float Up, float Out) Aim()
    {
        float pitch = Math.Clamp(Data.cameraAngleV + grenade!.GetRotateAngle(), -90, 90) * (MathF.PI / 180);
        return (Turn * new V3(0, 0, 1), SimMath.Sin(pitch), SimMath.Cos(pitch));
    }

    public void GrenadeFire()
    {
        Player who = player;
        (V3 ahead, float up, float along) = Aim();
        direction = new V3(0, up, 0) + ahead * along;
        grenade!.Fire(Origin, SimMath.Normalize(direction) * grenade.GetThrowingSpeed(), rayRadius);
        who.Act(nameof(UpIdle));
    }

    public void DrawTrajectoryPoints()
    {
        if (lineEffect is null || hitEffect is null || !player.isCamTarget())
            return;
        (V3 ahead, float up, float along) = Aim();
        float pace = grenade!.GetThrowingSpeed();
        V3 origin = Origin;
        trajectoryPoints.Clear();
        trajectoryPoints.Add(origin);
        bool hits = false;
        for (int i = 0; i < maxCount && !hits; i++)
        {
            float t = (i + 1) * interval;
            float height = pace * up * t - 0.5f * MotionPart.gravity * t * t;
            trajectoryPoints.Add(origin + new V3(0, height, 0) + ahead * (pace * along * t));
            hits = i > 0 && EndAtObstacle(i);
        }
        ShowEffects(line: true, marker: hits);
        lineEffect.SetRenderer(trajectoryPoints);
    }

    bool EndAtObstacle(int i)
    {
        V3 from = trajectoryPoints[i - 1];
        V3 way = trajectoryPoints[i] - from;
        float length = SimMath.Length(way);
        if (!PhysicsHelper.SphereCast(new Ray(from, way), rayRadius, out Hit hit, length, LayerHelper.GetGrenadeLayerMask())
            || ObjManager.Instance.GetCharacterByBody(hit.Collider.Node) == player)
            return false;

        trajectoryPoints.RemoveRange(i, trajectoryPoints.Count - i);
        trajectoryPoints.Add(hit.Point);
        float to = MathF.Min(SimMath.Distance(from, hit.Point), length);
        hitEffect!.nodeTrans.Position = from + SimMath.Normalize(hit.Point - from) * (0.9f * to);
        return true;
    }

    void ShowEffects(bool line, bool marker)
    {
        if (lineEffect is not null)
            lineEffect.node.Active = line;
        if (hitEffect is not null)
            hitEffect.node.Active = marker;
    }

    public override void onRecycle()
    {
        grenade = null;
        base.onRecycle();
    }
}
