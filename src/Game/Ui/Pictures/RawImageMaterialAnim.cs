namespace LastCamp.Game.Ui;

/// <summary>Lets an animation move the texture of a picture.</summary>
public sealed class RawImageMaterialAnim : Component
{
    static readonly int ScaleAndShift = Shader.Id("_MainTex_ST");

    Material? m;

    /// <summary>Scale in x and y, then the way in x and y.</summary>
    public V4 _MainTex_ST = new(1, 1, 0, 0);

    protected override void Tick()
    {
        if (m is not null)
            m.Set(ScaleAndShift, _MainTex_ST);
        else
            m = Node.Get<RawImage>()?.Material;
    }
}
