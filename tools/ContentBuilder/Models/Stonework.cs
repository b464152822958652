/*
 * Draws a box of stone as a dark core with blocks in front of it on the sides that are seen. Draw
 * hands each such side to Face, which cuts it into courses at fixed world heights; Blocks splits a
 * course into stones of random width, and Block draws one stone. A higher s.Detail means fewer
 * faces: zero has bevels and drill marks, one has plain rims, and from two on a course is one flat
 * front.
 */
namespace LastCamp.ContentBuilder;

/// <summary>A mass of sawn and split stone with its layers, joints and drill marks; it is hit as one box.</summary>
sealed class Stonework(Sketch s, Recipe r, Stuff stone)
{
    /// <summary>Layers lie at the same heights everywhere, so that faces far apart belong to one mountain.</summary>
    const float Layer = 1.25f;

    /// <summary>How deep blocks reach. Behind them is a dark core, which shows in their joints.</summary>
    const float Deep = 0.14f;

    readonly V3 size = r.Vector("size", new V3(4, 3, 4));
    readonly string sides = r.Text("sides", "nesw");
    readonly float length = r.Number("length", 2.7f), rough = r.Number("rough", 0.09f);
    readonly bool isWorn = r.Truth("worn", true), isPaved = r.Truth("top", true);

    internal void Draw()
    {
        s.Hit(new V3(0, size.Y / 2, 0), size);
        s.Trim(() =>
        {
            s.Color = Rgba.Hex(stone.Rgb).Times(0.5f);
            // From Detail 2 on blocks have no rims, so the core comes up close behind their fronts
            // instead of leaving a gap 0.14 deep.
            float core = s.Detail > 1 ? 0.02f : Deep;
            s.Box(new V3(0, (size.Y - 0.03f) / 2, 0), new V3(size.X - 2 * core, size.Y - 0.03f, size.Z - 2 * core), 0);
            s.Hide(new V3(0, size.Y / 2, 0), size - new V3(2 * Deep));
            // The place goes into the seed, so equal recipes can differ from spot to spot. Each
            // side then has its own dice, which hiding another side does not disturb.
            int seed = r.Seed + (int)(s.Origin.X * 3) + (int)(s.Origin.Z * 17);
            for (int side = 0; side < 4; side++)
            {
                int face = side;
                if (IsSeen(side))
                    s.In(default, side * 90, () => Face(face, new Dice(seed + face)));
            }
            if (isPaved)
                ModelKinds.Paving(s, new Dice(seed + 9), stone, size, length);
        });
    }

    bool IsSeen(int side) => sides.Contains("nesw"[side % 4]);

    /// <summary>One side, whose outside looks along z, course by course.</summary>
    void Face(int side, Dice dice)
    {
        (float width, float depth) = side % 2 == 0 ? (size.X, size.Z) : (size.Z, size.X);
        float foot = s.Origin.Y;
        // Standing at height 2 and 3 high, a side starts with course 1 and gets the bands 0 to
        // 0.5, 0.5 to 1.75 and 1.75 to 3.
        for (float course = MathF.Floor(foot / Layer); course * Layer < foot + size.Y; course++)
        {
            float low = MathF.Max(0, course * Layer - foot), high = MathF.Min(size.Y, (course + 1) * Layer - foot);
            if (high - low < 0.05f)
                continue;
            // Blocks of both sides take turns at a corner; on thin walls those of the end always reach round it.
            bool reachesRound = MathF.Min(width, depth) > 1.5f ? ((int)course & 1) == side % 2 : width < depth;
            // Sides are numbered round the box, so side + 3 is the one before. An end stops short
            // by Deep only where a seen neighbour's blocks fill the corner.
            float from = reachesRound || !IsSeen(side + 3) ? 0 : Deep, to = reachesRound || !IsSeen(side + 1) ? 0 : Deep;
            Blocks(dice, (int)course, new V2(from - width / 2, low), new V2(width / 2 - to, high), depth / 2);
        }
    }

    /// <param name="far">Where the outside lies along z.</param>
    void Blocks(Dice dice, int course, V2 from, V2 to, float far)
    {
        for (float x = from.X; x < to.X - 0.01f;)
        {
            float wide = MathF.Min(length * dice.Range(0.6f, 1.5f) * (s.Detail switch { 0 => 1, 1 => 1.5f, _ => 100 }), to.X - x);
            // A rest under 0.6 joins this block: with 2.5 left and a roll of 2, the block becomes
            // 2.5 wide.
            if (to.X - x - wide < 0.6f)
                wide = to.X - x;
            // Blocks at the ends are not set back, so that they meet the neighbouring side in
            // line.
            bool isAtCorner = x == from.X || to.X - x - wide < 0.02f;
            float front = far - (isAtCorner ? 0 : rough * dice.Next() * dice.Next()), bevel = dice.Range(0.025f, 0.06f);
            s.Color = stone.Bed(dice, course);
            Block(new V2(x, from.Y), new V2(x + wide, to.Y), front, far - Deep, bevel);
            if (isWorn && s.Detail == 0 && dice.Chance(0.3f) && to.Y - from.Y > 0.8f)
                DrillMarks(dice, new V2(x + 0.15f, from.Y + 0.1f), new V2(x + wide - 0.15f, to.Y - 0.1f), front);
            x += wide;
        }
    }

    /// <summary>Only its front and its bevelled rim are seen.</summary>
    void Block(V2 low, V2 high, float front, float back, float bevel)
    {
        V3 inside = new((low.X + high.X) / 2, (low.Y + high.Y) / 2, back - 1);
        V2 a = low + new V2(bevel), b = high - new V2(bevel);
        s.Face(inside, new V3(a.X, a.Y, front), new V3(b.X, a.Y, front), new V3(b.X, b.Y, front), new V3(a.X, b.Y, front));
        if (s.Detail == 1)
            Ring(a, b, front, a, b, back);
        if (s.Detail > 0)
            return;
        // The front slopes back to an outline 0.012 inside the block's bounds, which leaves a
        // joint of 0.024 between neighbours. The bevel, at least 0.025, keeps the front smaller
        // than that outline.
        float rim = front - bevel * 0.8f;
        (low, high) = (low + new V2(0.012f), high - new V2(0.012f));
        Ring(a, b, front, low, high, rim);
        Ring(low, high, rim, low, high, back);

        void Ring(V2 a, V2 b, float z, V2 c, V2 d, float w)
        {
            s.Face(inside, new V3(a.X, a.Y, z), new V3(b.X, a.Y, z), new V3(d.X, c.Y, w), new V3(c.X, c.Y, w));
            s.Face(inside, new V3(a.X, b.Y, z), new V3(b.X, b.Y, z), new V3(d.X, d.Y, w), new V3(c.X, d.Y, w));
            s.Face(inside, new V3(a.X, a.Y, z), new V3(a.X, b.Y, z), new V3(c.X, d.Y, w), new V3(c.X, c.Y, w));
            s.Face(inside, new V3(b.X, a.Y, z), new V3(b.X, b.Y, z), new V3(d.X, d.Y, w), new V3(d.X, c.Y, w));
        }
    }

    void DrillMarks(Dice dice, V2 from, V2 to, float front)
    {
        Rgba pen = s.Color;
        s.Color = pen.Times(0.72f);
        // The marks lie 0.006 before the stone, as quads in the same plane would flicker against
        // it.
        float step = dice.Range(0.26f, 0.4f), z = front + 0.006f;
        for (float x = from.X; x < to.X; x += step)
        {
            float top = to.Y - dice.Range(0, 0.2f), foot = from.Y + dice.Range(0, 0.4f) * (to.Y - from.Y);
            s.Quad(new V3(x, foot, z), new V3(x + 0.035f, foot, z), new V3(x + 0.035f, top, z), new V3(x, top, z));
        }
        s.Color = pen;
    }
}
