using System.Numerics;

namespace LastCamp.Game.Render;

/// <summary>
/// Shrinks the depth of all that is solid, step by step, to a single point. Each point of "_HiZMap" and its smaller copies holds the farthest depth of
/// what it covers: whatever lies beyond that is hidden there. "_ShadowLightMatrix" and "_LightSpaceFrustumRect" tell where the sun's shadows may be seen.
/// </summary>
public sealed class HZBRenderPass : Pass
{
    const int MaxDepthTextureSize = 1024;

    static readonly int HiZMap = Shader.Id("_HiZMap"), HiZTextureSize = Shader.Id("_HiZTextureSize"), DST_SIZE_X = Shader.Id("dstSizeX"), DST_SIZE_Y = Shader.Id("dstSizeY");

    static readonly int SRC_MIP = Shader.Id("srcMip"), ShadowLightMatrix = Shader.Id("_ShadowLightMatrix"), LightSpaceFrustumRect = Shader.Id("_LightSpaceFrustumRect");

    readonly Material hzBuffer = new(Shader.Find("Hidden/HZBuffer"));

    public override void Run(PassContext x)
    {
        int size = Math.Min(MaxDepthTextureSize, (int)BitOperations.RoundUpToPowerOf2((uint)Math.Max(x.DepthTexture.Width, x.DepthTexture.Height)));
        RenderTexture pyramid = x.Temp(HiZMap, new V2(size), Format.Number, copies: true);
        x.Global(HiZTextureSize, new V4(size, size, 0, 0));
        SetSize(x, size);
        x.Blit(x.DepthTexture, pyramid, hzBuffer);
        for (int level = 1; size >> level > 0; level++)
        {
            SetSize(x, size >> level);
            x.Shrink(pyramid, level, hzBuffer);
        }
        SetMainLightShadowCasterParameters(x);
    }

    /// <summary>Hands out one of the pyramid's copies as a picture, as it is; the picture must have that copy's size.</summary>
    public void CopyTexture(PassContext x, RenderTexture pyramid, int level, RenderTexture into)
    {
        x.Global(SRC_MIP, new V4(level));
        x.Blit(pyramid, into, hzBuffer, pass: 1);
    }

    /// <summary>The way into the sun's view, and the rectangle there that holds all that the camera sees up to the end of shadows.</summary>
    public static void SetMainLightShadowCasterParameters(PassContext x)
    {
        if (Light.Sun is not { } sun)
            return;
        M4 toLight = sun.Node.World.Inverse();
        x.Global(ShadowLightMatrix, toLight);
        V3 min = toLight.Point(x.Camera.Node.Position), max = min;
        for (int corner = 0; corner < 4; corner++)
        {
            V3 seen = toLight.Point(x.Camera.FromViewport(new V3(corner & 1, corner >> 1, Quality.ShadowReach)));
            (min, max) = (V3.Min(min, seen), V3.Max(max, seen));
        }
        x.Global(LightSpaceFrustumRect, new V4(min.X, min.Y, max.X, max.Y));
    }

    static void SetSize(PassContext x, int size)
    {
        x.Global(DST_SIZE_X, new V4(size));
        x.Global(DST_SIZE_Y, new V4(size));
    }
}
