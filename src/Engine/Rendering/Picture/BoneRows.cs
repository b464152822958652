using System.Runtime.InteropServices;

namespace LastCamp.Engine;

/// <summary>Where the bones of all characters stand in this frame, three rows of numbers each. Parts of one body share their bones.</summary>
sealed class BoneRows
{
    V4[] rows = new V4[4096];
    int count, frame = -1;
    bool sent;

    /// <summary>The place of a renderer's first bone, worked out when somebody first asks in a frame.</summary>
    internal int Start(SkinnedRenderer r, int now)
    {
        if (frame != now)
        {
            frame = now;
            count = 0;
        }
        if (r.BonesOf == now)
            return r.BoneStart;
        r.BonesOf = now;
        Mesh mesh = r.Mesh!;
        int start = count / 3, needed = count + mesh.Binds.Length * 3;
        while (needed > rows.Length)
            Array.Resize(ref rows, rows.Length * 2);
        r.FindBones();
        M4 rest = r.Node.World;
        for (int i = 0; i < mesh.Binds.Length; i++)
        {
            M4 m = i < r.Bones.Length && r.Bones[i] is { } bone && bone ? SimMath.Mul(mesh.Binds[i], bone.World) : rest;
            rows[count++] = new V4(m.M11, m.M21, m.M31, m.M41);
            rows[count++] = new V4(m.M12, m.M22, m.M32, m.M42);
            rows[count++] = new V4(m.M13, m.M23, m.M33, m.M43);
        }
        sent = false;
        return r.BoneStart = start;
    }

    internal void Send(IGpu gpu, GpuBuffer list)
    {
        if (sent)
            return;
        sent = true;
        gpu.Fill(list, MemoryMarshal.AsBytes(rows.AsSpan(0, Math.Max(count, 3))));
    }
}
