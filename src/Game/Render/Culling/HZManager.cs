namespace LastCamp.Game.Render;

/// <summary>Culls what is out of sight behind other things: a few changes a frame, and the nearest and largest first.</summary>
public sealed class HZManager : CullingManager
{
    const int FRAME_COUNT = 2, MAX_CHANGE_COUNT_PER_FRAME = 25;

    /// <summary>How far a camera may have moved until an answer is heard: so many times its last way, and a little for a sudden start.</summary>
    const float Haste = 2, Start = 0.3f;

    readonly HZFrame[] frames = [new(), new()];
    readonly List<(float Key, int Place)> changes = new(MAX_CHANGE_COUNT_PER_FRAME);
    int frameIndex;
    V3 last;

    protected override void OnActivate() => Eye.Occlusion = false;

    protected override void OnDeactivate()
    {
        if (Eye != null)
            Eye.Occlusion = true;
    }

    protected override void Cull()
    {
        V3 place = Eye.Node.Position;
        View.Look(Eye, Start + SimMath.Distance(place, last) * Haste);
        last = place;
        HZFrame frame = frames[frameIndex % FRAME_COUNT];
        if (frameIndex++ >= FRAME_COUNT)
        {
            frame.End(View, Eye);
            ApplyStatic(frame);
            for (int i = 0; i < frame.DynamicObjects.Count; i++)
                frame.DynamicObjects[i].OnRenderModeChanged(frame.Results[frame.Groups.Count + i]);
        }
        frame.UpdateData(Still, Moving);
    }

    void ApplyStatic(HZFrame frame)
    {
        changes.Clear();
        for (int i = 0; i < frame.Groups.Count; i++)
        {
            CullingRenderGroup group = frame.Groups[i];
            if (group.mode != frame.Results[i] && !group.IsRemoved)
                changes.Add((SimMath.Distance(group.bounds.Center, last) / SimMath.Largest(group.bounds.Half), i));
        }
        if (changes.Count > MAX_CHANGE_COUNT_PER_FRAME)
            changes.Sort(static (a, b) => a.Key.CompareTo(b.Key));
        for (int i = 0; i < Math.Min(changes.Count, MAX_CHANGE_COUNT_PER_FRAME); i++)
            frame.Groups[changes[i].Place].Apply(frame.Results[changes[i].Place]);
    }
}
