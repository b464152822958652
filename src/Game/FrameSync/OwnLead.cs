namespace LastCamp.Game.FrameSync;

/// <summary>
/// What this device has its own player ahead of the server with: his last steps, and what his hands have begun. The server carries out what he does some
/// frames later, so its word tells of then, and the device has gone on since.
/// </summary>
sealed class OwnLead
{
    const int Kept = 128;

    /// <summary>Frames by which his lead can differ from one moment to the next.</summary>
    const int Sway = 5;

    readonly V3[] steps = new V3[Kept]; // by frame
    readonly (int Number, int Frame)[] sent = new (int, int)[Kept]; // what was sent before which frame
    int frame;
    V3 place;
    int workSince, grenadeSince, strengthSince; // frames
    (int Health, int Shield) strength;
    string work = "";
    Grenade? grenade;

    /// <summary>Frames by which he is ahead of the server.</summary>
    public int Frames { get; private set; }

    /// <summary>The frame in which this device did what the server heard last.</summary>
    public int Heard { get; private set; }

    /// <summary>What his hands have begun to do since the server last heard of him.</summary>
    public string? NewWork => workSince > Heard && work != GameEnum.ActionLabel.UpIdle ? work : null;

    /// <summary>The grenade that he has taken in hand since then.</summary>
    public Grenade? NewGrenade => grenadeSince > Heard ? grenade : null;

    /// <summary>How often the server has put him elsewhere, and how far in all.</summary>
    public (int Times, float Metres) SetBack { get; private set; }

    public void Begin(int frame, V3 at)
    {
        // Whoever was put somewhere did not walk there.
        steps[this.frame % Kept] = SimMath.Distance(at, place) < ObjManager.Leap ? at - place : default;
        (this.frame, place) = (frame, at);
        if (ObjManager.MyPlayer is { charData: { } own } && strength != (own.HPCur, own.ShieldCur))
            (strength, strengthSince) = ((own.HPCur, own.ShieldCur), frame);
    }

    /// <summary>Carries out what his keys ask for, before the server knows of it, and notes what his hands begin by that.</summary>
    public void Do(CharBattleCmdList keys)
    {
        if (ObjManager.MyPlayer is not { isRecycleState: false } own)
            return;
        (string did, Grenade? held) = (own.charData.currentUpLayerAction, own.weaponSystem.ActiveGrenade);
        SyncCmd.ExecuteOneCmd(keys);
        (work, grenade) = (own.charData.currentUpLayerAction, own.weaponSystem.ActiveGrenade);
        if (work != did)
            workSince = frame;
        if (grenade != held)
            grenadeSince = frame;
    }

    public void Sent(int number) => sent[number % Kept] = (number, frame + 1);

    /// <summary>The server did in this frame what was sent with this number; what this program did before a restart is unknown, and leads by nothing.</summary>
    public void Carried(CharBattleCmdList keys)
    {
        (int known, int before) = sent[keys.SendId % Kept];
        Heard = known == keys.SendId ? before : frame;
        Frames = known == keys.SendId ? Math.Clamp(frame - before, 0, Kept - 1) : 0;
        // A hit that the server had before his bandage ended tells him less than he has. What he gained lately, it may not know yet.
        if (frame - strengthSince > Frames + Sway && ObjManager.MyPlayer is { } own)
        {
            strength = (keys.Health, keys.Shield);
            own.charData.TakeOver(keys.Health, keys.Shield);
        }
    }

    /// <summary>Walks on from where the server had him, by the steps that it doesn't know yet.</summary>
    public void Retrace(Player own, V3 from)
    {
        V3 before = own.nodeTrans.Position;
        own.nodeTrans.Position = from;
        for (int i = frame - Frames; i < frame && own.IsAhead; i++)
            own.characterController.Move(steps[i % Kept]);
        place = own.nodeTrans.Position;
        SetBack = (SetBack.Times + 1, SetBack.Metres + SimMath.Distance(before, place));
    }
}
