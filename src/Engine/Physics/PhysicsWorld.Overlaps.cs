/*
 * Finds the colliders that overlap a capsule, a box or another collider's solid, and reads the
 * height of terrain. The overlap queries get their sets from Ask, which also brings them up to
 * date, and take them one by one with Next. In each set's tree a visitor struct tests the solids
 * whose boxes meet the query's box. The visitor carries the query and its results from set to set,
 * so it goes by reference and needs the Solids array of the set at hand before each search.
 */
namespace LastCamp.Engine;

sealed partial class PhysicsWorld
{
    public bool Capsule(V3 a, V3 b, float r, int mask)
    {
        // The sets for still things and for terrain mix layers and are asked whatever the mask
        // says, so the test needs the mask again for each solid.
        RodTest test = new() { A = a, B = b, R = r, Mask = mask };
        Extent box = Extent.OfRod(a, b, r);
        for (ulong rest = Ask(mask); rest != 0;)
        {
            ColliderSet set = sets[Next(ref rest)]!;
            test.Solids = set.Solids;
            if (set.Tree.Visit(box, ref test))
                return true;
        }
        return false;
    }

    public int BoxAll(V3 center, V3 half, Q rot, Collider[] into, int mask)
    {
        // Without a place to write to, SolidTest.Meet would look for the last result at index -1.
        if (into.Length == 0)
            return 0;
        // A negative half size would turn the box's extent inside out, hence the absolute values.
        Solid box = new() { Kind = SolidKind.Box, Place = center, Half = V3.Abs(half) };
        box.Turn(rot);
        return Overlapping(box, into, mask);
    }

    /// <summary>All colliders on the layers that overlap a solid, sorted; a full buffer keeps the first.</summary>
    public int Overlapping(in Solid solid, Collider[] into, int mask)
    {
        SolidTest test = new() { Tested = solid, Mask = mask, Into = into };
        Extent box = solid.Extent;
        for (ulong rest = Ask(mask); rest != 0;)
        {
            ColliderSet set = sets[Next(ref rest)]!;
            test.Solids = set.Solids;
            set.Tree.Visit(box, ref test);
        }
        return test.Count;
    }

    /// <summary>The colliders in a trigger that want to be announced, sorted.</summary>
    public int NotifiersIn(Collider trigger, ref Collider[] into)
    {
        // The array needs at least one place, since doubling a length of zero gains nothing.
        NotifierTest test = new() { Trigger = trigger, Into = into };
        trigger.Fill(ref test.Solid);
        Extent box = test.Solid.Extent;
        // Ask adds the still and terrain sets to what the mask names; taking them out again leaves
        // only colliders that move.
        for (ulong rest = Ask(notifierLayers) & ~OfAllLayers; rest != 0;)
        {
            ColliderSet set = sets[Next(ref rest)]!;
            test.Solids = set.Solids;
            set.Tree.Visit(box, ref test);
        }
        into = test.Into;
        // Meet appends in the order of the search, so sorting waits until the end and covers only
        // the filled part.
        into.AsSpan(0, test.Count).Sort(Collider.Compare);
        return test.Count;
    }

    /// <summary>Gets solids whose boxes meet a box; true ends the search.</summary>
    public interface ISolidVisitor
    {
        bool Meet(ref Solid s);
    }

    /// <summary>Visits what lies near a box on some layers, and perhaps on others: the visitor checks.</summary>
    public void Visit<T>(in Extent box, int mask, ref T visitor) where T : struct, ISolidVisitor
    {
        SolidVisit<T> visit = new() { Inner = visitor };
        for (ulong rest = Ask(mask); rest != 0;)
        {
            ColliderSet set = sets[Next(ref rest)]!;
            visit.Solids = set.Solids;
            set.Tree.Visit(box, ref visit);
        }
        // The adapter worked on a copy of the visitor, so what it gathered must go back to the
        // caller.
        visitor = visit.Inner;
    }

    /// <summary>The height of the terrain at a point; none over holes and beyond its border.</summary>
    public bool TerrainHeight(V3 p, int mask, out float height)
    {
        height = 0;
        if ((Ask(mask) & 1UL << Ground) == 0)
            return false;
        foreach (ref Solid s in sets[Ground]!.Solids.AsSpan())
        {
            if (s.Surface is not HeightField field || (s.Layer & mask) == 0)
                continue;
            // Only the place is taken off, no turn, and p.Y has no say. With Place.Y at 10 and a
            // field height of 2.5 the result is 12.5.
            V3 local = p - s.Place;
            if (field.IsHole(local.X, local.Z))
                continue;
            height = s.Place.Y + field.HeightAt(local.X, local.Z);
            return true;
        }
        return false;
    }

    struct SolidVisit<T> : IBoxVisitor where T : struct, ISolidVisitor
    {
        public Solid[] Solids;
        public T Inner;

        public bool Meet(int slot) => Inner.Meet(ref Solids[slot]);
    }

    struct NotifierTest : IBoxVisitor
    {
        public Collider Trigger;
        public Solid Solid;
        public Solid[] Solids;
        public Collider[] Into;
        public int Count;

        public bool Meet(int slot)
        {
            ref Solid s = ref Solids[slot];
            if (!s.Owner.Notifies || ReferenceEquals(s.Owner, Trigger) || !Solid.Meets(s))
                return false;
            if (Count == Into.Length)
                Array.Resize(ref Into, Count * 2);
            Into[Count++] = s.Owner;
            return false;
        }
    }

    struct RodTest : IBoxVisitor
    {
        public V3 A, B;
        public float R;
        public int Mask;
        public Solid[] Solids;

        public readonly bool Meet(int slot)
        {
            ref Solid s = ref Solids[slot];
            return (s.Layer & Mask) != 0 && s.MeetsRod(A, B, R);
        }
    }

    struct SolidTest : IBoxVisitor
    {
        public Solid Tested;
        public int Mask, Count;
        public Solid[] Solids;
        public Collider[] Into;

        public bool Meet(int slot)
        {
            ref Solid s = ref Solids[slot];
            if ((s.Layer & Mask) == 0 || !s.Meets(Tested))
                return false;
            // Sorts the newcomer in from the end. Say a buffer of two holds orders 3 and 7 and is
            // full: 9 is turned away, while 5 takes the place of 7 and Count stays 2. The answer
            // is false even then, because a later solid may still sort before the last one.
            int i = Count;
            if (i == Into.Length)
            {
                if (Collider.Compare(s.Owner, Into[i - 1]) > 0)
                    return false;
                i--;
            }
            else
            {
                Count++;
            }
            for (; i > 0 && Collider.Compare(s.Owner, Into[i - 1]) < 0; i--)
                Into[i] = Into[i - 1];
            Into[i] = s.Owner;
            return false;
        }
    }
}
