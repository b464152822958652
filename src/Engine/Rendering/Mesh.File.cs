using System.Text;

namespace LastCamp.Engine;

public sealed partial class Mesh
{
    /// <summary>"MSH2", read as a number.</summary>
    const int Mark = 0x3248534D;

    const int MostCorners = 1 << 22;

    /// <summary>The form of ".mesh" files.</summary>
    public byte[] Write()
    {
        BlockWriter blocks = new BlockWriter().Add(Mark, Parts, Readable ? 1 : 0)
            .Add<V3>(Vertices).Add<V3>(Normals).Add<Rgba>(Colors).Add<Finish>(Finishes).Add<BoneUse>(Weights);
        for (int channel = 0; channel < uv.Length; channel++)
            blocks.Add<V2>(UV(channel));
        blocks.Add<M4>(Binds).Add<byte>(Encoding.UTF8.GetBytes(string.Join('\n', BoneNames)));
        foreach (int[] part in parts)
            blocks.Add<int>(part);
        return blocks.ToArray();
    }

    /// <summary>Reads what <see cref="Write"/> gave. Damaged data gives null and an error in the log.</summary>
    public static Mesh? Read(ReadOnlySpan<byte> bytes)
    {
        BlockReader blocks = new(bytes);
        int[] head = blocks.Next<int>(3);
        if (head[0] != Mark || head[1] is < 0 or > 256)
            return Damaged();
        var mesh = new Mesh { Readable = head[2] != 0, Vertices = blocks.Next<V3>() };
        int n = mesh.Vertices.Length;
        bool sound = n <= MostCorners;
        mesh.Normals = blocks.Next<V3>();
        mesh.Colors = blocks.Next<Rgba>();
        mesh.Finishes = blocks.Next<Finish>();
        mesh.Weights = blocks.Next<BoneUse>();
        sound &= Fits(mesh.Normals, n) && Fits(mesh.Colors, n) && Fits(mesh.Finishes, n) && Fits(mesh.Weights, n);
        for (int channel = 0; channel < mesh.uv.Length; channel++)
        {
            V2[] values = blocks.Next<V2>();
            sound &= Fits(values, n);
            if (values.Length > 0)
                mesh.uv[channel] = values;
        }
        mesh.Binds = blocks.Next<M4>();
        byte[] names = blocks.Next<byte>();
        mesh.BoneNames = names.Length == 0 ? [] : Encoding.UTF8.GetString(names).Split('\n');
        sound &= mesh.Binds.Length == mesh.BoneNames.Length;
        foreach (BoneUse w in mesh.Weights)
            sound &= w.First < mesh.Binds.Length && w.Second < mesh.Binds.Length;
        for (int part = 0; part < head[1]; part++)
        {
            int[] corners = blocks.Next<int>();
            sound &= corners.Length % 3 == 0;
            foreach (int corner in corners)
                sound &= (uint)corner < (uint)n;
            mesh.SetTriangles(part, corners);
        }
        return sound && blocks.IsComplete ? mesh : Damaged();
    }

    static bool Fits<T>(T[] values, int corners) => values.Length == 0 || values.Length == corners;

    static Mesh? Damaged()
    {
        Log.Write(Level.Error, "This is no mesh, or it is damaged");
        return null;
    }
}
