using System.Numerics;

namespace LastCamp.Game.Render;

/// <summary>
/// Shrinks the depth of all that is solid, step by step, to a single point. Each point of "_HiZMap" and its smaller copies holds the farthest depth of
/// what it covers: whatever lies beyond that is hidden there.
/// </summary>
public sealed class HZBRenderPass : Pass
{
    const int MaxDepthTextureSize = 1024;

    static readonly int HiZMap = Shader.Id("_HiZMap"), HiZTextureSize = Shader.Id("_HiZTextureSize"), DST_SIZE_X = Shader.Id("dstSizeX"), DST_SIZE_Y = Shader.Id("dstSizeY");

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
    }

    static void SetSize(PassContext x, int size)
    {
        x.Global(DST_SIZE_X, new V4(size));
        x.Global(DST_SIZE_Y, new V4(size));
    }
}
