namespace LastCamp.Engine;

/// <summary>How much an animator does while nobody sees it.</summary>
public enum Culling
{
    Always,
    StopBones,
    StopAll,
}

/// <summary>
/// Shows movement in layers of states that fade into each other. It only shows: nothing of a battle depends on it,
/// and on a headless program it keeps its values and poses nothing.
/// </summary>
public class Animator : Component
{
    public float Speed = 1;
    public Culling Culling;

    /// <summary>For each layer, after its posing; bones may be changed here until the next pose.</summary>
    public event Action<int>? Posed;

    public int Layers => 1;

    /// <summary>One number for the name of a state or parameter.</summary>
    public static int Id(string name)
    {
        uint h = 2166136261;
        foreach (char c in name)
            h = (h ^ c) * 16777619;
        return (int)h;
    }

    public bool Has(int layer, int state) => false;

    /// <summary>Fades to a state over a share of its length, starting at a share of it.</summary>
    public void Fade(int layer, int state, float part, float start) { }

    public bool IsIn(int layer, int state) => false;

    public void Set(int param, float value) { }

    /// <summary>Nears the value softly; called every frame.</summary>
    public void Set(int param, float value, float damp, float dt) { }

    public float Get(int param) => 0;

    /// <summary>Puts a clip into a named place of the states.</summary>
    public void SetClip(string slot, Clip? clip) { }

    /// <summary>The shown bone, or none; on a headless program the stance bone.</summary>
    public Node? Bone(HumanBone bone) => null;

    protected void TellPosed(int layer) => Posed?.Invoke(layer);
}
