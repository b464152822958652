using System.Collections;

namespace LastCamp.Game.World;

/// <summary>The lid of a resource box: two bolts slide aside, then it swings up. Only for the eye.</summary>
public sealed class ResourceBoxLid : Component
{
    const float BoltSeconds = 0.5f, WholeSeconds = 1.2f, TooFarToStart = 120;

    public Node? chest_1a, chest_1b, chest_1c;
    public V3 open_1a = new(0, 0.2f, 0.7f), open_1b = new(0, 0.257f, -0.64f), open_1c = new(0, 0.03f, -0.72f);
    public V3 closed_1a = new(0, 0.257f, 0.53f), closed_1b = new(0, 0.257f, -0.547f), closed_1c = new(0, 0.983f, -0.62f);
    public Q openTurn_1c = SimMath.Euler(-90, 0, 0);
    public Q closedTurn_1c = Q.Identity;
    public float seeDic = 110, speed_1c = 8.2f, speed_1ab = 7;

    public bool isOpened { get; private set; }

    protected override void OnDeactivate()
    {
        if (isOpened)
            OpenEndPos();
        else
            CloseEndPos();
    }

    public void OpenBox()
    {
        if (isOpened)
            return;
        isOpened = true;
        if (IsFartherThan(TooFarToStart))
        {
            OpenEndPos();
            return;
        }
        StopRoutines();
        StartRoutine(Open());
    }

    public void CloseBox()
    {
        if (isOpened)
            CloseEndPos();
    }

    public void OpenEndPos() => Show(true, open_1a, open_1b, open_1c, openTurn_1c);
    public void CloseEndPos() => Show(false, closed_1a, closed_1b, closed_1c, closedTurn_1c);

    IEnumerator Open()
    {
        yield return null;
        for (float time = Time.Delta; time < WholeSeconds && isOpened && !IsFartherThan(seeDic); time += Time.Delta)
        {
            if (time < BoltSeconds)
            {
                Near(chest_1a, open_1a, speed_1ab);
                Near(chest_1b, open_1b, speed_1ab);
            }
            else
            {
                Near(chest_1c, open_1c, speed_1c);
                if (chest_1c)
                    chest_1c.LocalRotation = SimMath.Slerp(chest_1c.LocalRotation, openTurn_1c, SimMath.Clamp01(speed_1c * Time.Delta));
            }
            yield return null;
        }
        if (isOpened)
            OpenEndPos();
    }

    bool IsFartherThan(float distance) =>
        !GameSettings.IsServerPort && CameraManager.Instance?.mainCameraTrans is { } camera && SimMath.Distance(camera.Position, Node.Position) >= distance;

    void Show(bool open, V3 a, V3 b, V3 c, Q turn)
    {
        isOpened = open;
        Put(chest_1a, a);
        Put(chest_1b, b);
        Put(chest_1c, c);
        if (chest_1c)
            chest_1c.LocalRotation = turn;
    }

    static void Put(Node? part, V3 at)
    {
        if (part)
            part.LocalPosition = at;
    }

    static void Near(Node? part, V3 to, float speed)
    {
        if (part)
            part.LocalPosition = SimMath.Lerp(part.LocalPosition, to, speed * Time.Delta);
    }
}
