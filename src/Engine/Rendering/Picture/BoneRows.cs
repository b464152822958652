using System.Runtime.InteropServices;

namespace LastCamp.Engine;

/// <summary>Where the bones of all characters stand in this frame, as a picture in which each bone has three points.</summary>
sealed class BoneRows
{
    /// <summary>As in "model.glsl". It holds some three hundred characters at first.</summary>
    const int BonesInARow = 256, Width = BonesInARow * 3, FirstRows = 64;

    V4[] points = new V4[Width * FirstRows];
    GpuPicture? picture;
    int count, frame = -1;
    bool sent;

    /// <summary>The place of a renderer's first bone, worked out when somebody first asks in a frame.</summary>
    internal int Start(SkinnedRenderer r, int now)
    {
        if (frame != now)
            (frame, count) = (now, 0);
        if (r.BonesOf == now)
            return r.BoneStart;
        (r.BonesOf, r.BoneStart, sent) = (now, count / 3, false);
        M4[] binds = r.Mesh!.Binds;
        while (count + binds.Length * 3 > points.Length)
            Array.Resize(ref points, points.Length * 2);
        r.FindBones();
        for (int i = 0; i < binds.Length; i++)
        {
            var bone = new ModelInstance(i < r.Bones.Length && r.Bones[i] is { } node && node ? SimMath.Mul(binds[i], node.World) : r.Node.World);
            (points[count++], points[count++], points[count++]) = (bone.X, bone.Y, bone.Z);
        }
        return r.BoneStart;
    }

    internal void Send(Painter painter)
    {
        if (sent)
            return;
        sent = true;
        if (picture?.Form.Height != points.Length / Width)
        {
            if (picture is not null)
                painter.Gpu.Free(picture);
            picture = painter.Gpu.Picture("bones", new PictureForm(Width, points.Length / Width, PictureKind.Numbers, Sampling.Pixels));
            painter.Global(Ids.Bones, picture);
        }
        int rows = (count + Width - 1) / Width;
        painter.Gpu.Fill(picture, 0, 0, Width, rows, MemoryMarshal.AsBytes(points.AsSpan(0, rows * Width)));
    }
}
