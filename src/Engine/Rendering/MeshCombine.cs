namespace LastCamp.Engine;

/// <summary>Makes one mesh out of several.</summary>
static class MeshCombine
{
    internal static Mesh Join(ReadOnlySpan<(Mesh Mesh, M4 At)> pieces, bool onePart)
    {
        int corners = 0;
        bool colors = false, finishes = false, uv = false;
        foreach ((Mesh m, _) in pieces)
        {
            corners += m.Vertices.Length;
            colors |= m.Colors.Length > 0;
            finishes |= m.Finishes.Length > 0;
            uv |= m.UV(0).Length > 0;
        }
        V3[] vertices = new V3[corners], normals = new V3[corners];
        Rgba[] color = new Rgba[colors ? corners : 0];
        Finish[] finish = new Finish[finishes ? corners : 0];
        V2[] first = new V2[uv ? corners : 0];
        var joined = new Mesh();
        List<int> all = [];
        var skin = new Skin(corners);
        int at = 0, part = 0;
        foreach ((Mesh m, M4 place) in pieces)
        {
            int n = m.Vertices.Length;
            for (int i = 0; i < n; i++)
            {
                vertices[at + i] = place.Point(m.Vertices[i]);
                if (i < m.Normals.Length)
                    normals[at + i] = SimMath.Normalize(place.Direction(m.Normals[i]));
            }
            if (colors && m.Colors.Length == 0)
                color.AsSpan(at, n).Fill(Rgba.White);
            m.Colors.CopyTo(color, colors ? at : 0);
            m.Finishes.CopyTo(finish, finishes ? at : 0);
            m.UV(0).CopyTo(first, uv ? at : 0);
            skin.Add(m, at);

            bool mirrored = SimMath.Dot(SimMath.Cross(place.Direction(new V3(1, 0, 0)), place.Direction(new V3(0, 1, 0))), place.Direction(new V3(0, 0, 1))) < 0;
            for (int p = 0; p < m.Parts; p++)
            {
                int[] corner = [.. m.Triangles(p)];
                for (int i = 0; i < corner.Length; i++)
                    corner[i] += at;
                for (int i = 0; mirrored && i + 2 < corner.Length; i += 3)
                    (corner[i + 1], corner[i + 2]) = (corner[i + 2], corner[i + 1]);
                if (onePart)
                    all.AddRange(corner);
                else
                    joined.SetTriangles(part++, corner);
            }
            at += n;
        }
        joined.Vertices = vertices;
        joined.Normals = normals;
        joined.Colors = color;
        joined.Finishes = finish;
        skin.Dress(joined);
        if (uv)
            joined.SetUV(0, first);
        if (onePart)
            joined.SetTriangles(0, [.. all]);
        return joined;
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
