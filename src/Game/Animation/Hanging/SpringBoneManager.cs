namespace LastCamp.Game.Animation;

/// <summary>
/// Lets all chains swing once a picture, after the bodies are posed. It takes even steps, so that a cape hangs alike at any rate of pictures.
/// Only seen: nothing of it reaches the rules.
/// </summary>
public sealed class SpringBoneManager
{
    const double Step = 1.0 / 60;
    const int MostSteps = 4;

    /// <summary>Metres from the camera beyond which nobody sees a scarf move.</summary>
    const float SeenWithin = 30;

    readonly List<SpringBoneEntity> m_springBoneList = [];
    double owed;

    public SpringBoneManager() => Frame.Append(Phase.PreLateUpdate, DoLateUpdate);

    public static SpringBoneManager Instance => Peer.Current.Get<SpringBoneManager>();

    /// <summary>Everything hangs as it was made.</summary>
    public bool isStop { get; set; }

    public void OnSpringBoneEnter(SpringBoneEntity chain)
    {
        if (!m_springBoneList.Contains(chain))
            m_springBoneList.Add(chain);
    }

    public void OnSpringBoneExit(SpringBoneEntity chain) => m_springBoneList.Remove(chain);

    public void DoLateUpdate()
    {
        if (m_springBoneList.Count == 0 || Camera.Main is not { } camera)
            return;
        owed = Math.Min(owed + Time.Delta, Step * MostSteps);
        // A hair more, or rounding would now and then leave out a step at just this rate.
        int steps = (int)(owed / Step + 1e-3);
        owed -= steps * Step;
        V3 eye = camera.Node.Position;
        foreach (SpringBoneEntity chain in m_springBoneList)
        {
            if (!isStop && chain.IsSeen(eye, SeenWithin))
                chain.Swing(steps);
            else
                chain.Rest();
        }
    }
}
