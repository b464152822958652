namespace LastCamp.Engine;

/// <summary>Makes one mesh out of several.</summary>
static class MeshCombine
{
    internal static Mesh Join(ReadOnlySpan<(Mesh Mesh, M4 At)> pieces, bool onePart)
    {
        int corners = 0;
        foreach ((Mesh m, _) in pieces)
            corners += m.Vertices.Length;
        V3[] vertices = new V3[corners], normals = new V3[corners];
        var skin = new Skin(corners);
        List<int[]> parts = [];
        int at = 0;
        foreach ((Mesh m, M4 place) in pieces)
        {
            for (int i = 0; i < m.Vertices.Length; i++)
                vertices[at + i] = place.Point(m.Vertices[i]);
            for (int i = 0; i < m.Normals.Length; i++)
                normals[at + i] = SimMath.Normalize(place.Direction(m.Normals[i]));
            skin.Add(m, at);
            for (int part = 0; part < m.Parts; part++)
                parts.Add(Triangles(m, part, place, at));
            at += m.Vertices.Length;
        }

        var joined = new Mesh
        {
            Vertices = vertices,
            Normals = normals,
            Colors = Together(pieces, corners, static m => m.Colors, Rgba.White),
            Finishes = Together(pieces, corners, static m => m.Finishes, default),
        };
        joined.SetUV(0, Together(pieces, corners, static m => m.UV(0), default));
        skin.Dress(joined);
        if (onePart)
            parts = [[.. parts.SelectMany(static part => part)]];
        for (int part = 0; part < parts.Count; part++)
            joined.SetTriangles(part, parts[part]);
        return joined;
    }

    /// <summary>What the corners have of one kind; nothing when no piece has any.</summary>
    static T[] Together<T>(ReadOnlySpan<(Mesh Mesh, M4 At)> pieces, int corners, Func<Mesh, T[]> valuesOf, T missing)
    {
        T[] all = [];
        int at = 0;
        foreach ((Mesh m, _) in pieces)
        {
            T[] values = valuesOf(m);
            if (values.Length > 0 && all.Length == 0)
            {
                all = new T[corners];
                Array.Fill(all, missing);
            }
            values.CopyTo(all, values.Length > 0 ? at : 0);
            at += m.Vertices.Length;
        }
        return all;
    }

    /// <summary>A part's triangles among the joined corners. A mirrored mesh would show its inside, so its triangles run the other way.</summary>
    static int[] Triangles(Mesh m, int part, in M4 place, int at)
    {
        int[] corners = [.. m.Triangles(part)];
        for (int i = 0; i < corners.Length; i++)
            corners[i] += at;
        if (SimMath.Dot(SimMath.Cross(place.Direction(V3.UnitX), place.Direction(V3.UnitY)), place.Direction(V3.UnitZ)) >= 0)
            return corners;
        for (int i = 0; i + 2 < corners.Length; i += 3)
            (corners[i + 1], corners[i + 2]) = (corners[i + 2], corners[i + 1]);
        return corners;
    }

    /// <summary>Several meshes often follow the same bones; the joined one has each of them once.</summary>
    sealed class Skin(int corners)
    {
        readonly List<(string Name, M4 Bind)> bones = [];
        BoneUse[]? weights;

        internal void Add(Mesh m, int at)
        {
            if (m.Weights.Length == 0)
                return;
            weights ??= new BoneUse[corners];
            byte[] places = new byte[m.BoneNames.Length];
            for (int i = 0; i < places.Length; i++)
            {
                (string, M4) bone = (m.BoneNames[i], m.Binds[i]);
                int known = bones.IndexOf(bone);
                if (known < 0)
                {
                    known = bones.Count;
                    bones.Add(bone);
                }
                places[i] = checked((byte)known);
            }
            for (int i = 0; i < m.Weights.Length; i++)
            {
                BoneUse own = m.Weights[i];
                weights[at + i] = new BoneUse(places[own.First], places[own.Second], own.Weight);
            }
        }

        internal void Dress(Mesh joined)
        {
            if (weights is null)
                return;
            joined.Weights = weights;
            joined.BoneNames = [.. bones.Select(static b => b.Name)];
            joined.Binds = [.. bones.Select(static b => b.Bind)];
        }
    }
}
