/*
 * Holds a node's placement relative to its parent and derives the world placement from it on
 * demand. Setters convert world values to local ones, store them and call MarkMoved, which flags
 * the node and its subtree as stale and notifies followers. Readers go through Place, which
 * recomputes only stale nodes, parents first. World values must therefore not be read from the
 * fields without calling Place.
 */
using System.Runtime.CompilerServices;

namespace LastCamp.Engine;

public sealed partial class Node
{
    V3 localPosition;
    Q localRotation = Q.Identity;
    V3 localScale = V3.One;

    // The world place, valid while not stale. A stale node's children are stale too.
    V3 worldPosition;
    Q worldRotation = Q.Identity;
    V3 worldScale = V3.One;
    /// <summary>
    /// Starts true, so the first read computes the world placement, and moves before that read
    /// notify nobody.
    /// </summary>
    bool stale = true;
    /// <summary>
    /// Kept up to date by Attach and Forget; it spares MarkMoved the walk over components that do
    /// not listen.
    /// </summary>
    bool hasFollowers;

    public V3 LocalPosition
    {
        get => Alive() ? localPosition : default;
        set
        {
            if (!Alive())
                return;
            localPosition = value;
            MarkMoved();
        }
    }

    public Q LocalRotation
    {
        get => Alive() ? localRotation : Q.Identity;
        set
        {
            if (!Alive())
                return;
            localRotation = value;
            MarkMoved();
        }
    }

    public V3 LocalScale
    {
        get => Alive() ? localScale : V3.One;
        set
        {
            if (!Alive())
                return;
            localScale = value;
            MarkMoved();
        }
    }

    public V3 Position
    {
        get
        {
            if (!Alive())
                return default;
            Place();
            return worldPosition;
        }
        set
        {
            if (!Alive())
                return;
            localPosition = parent is null ? value : parent.ToLocal(value);
            MarkMoved();
        }
    }

    public Q Rotation
    {
        get
        {
            if (!Alive())
                return Q.Identity;
            Place();
            return worldRotation;
        }
        set
        {
            if (!Alive())
                return;
            // Takes the parent's turn out first: under a parent with yaw 90, a wanted yaw of 120
            // is stored as 30.
            localRotation = parent is null ? value : parent.Rotation.Inverse * value;
            MarkMoved();
        }
    }

    /// <summary>Scales multiplied axis by axis; there is no shear.</summary>
    public V3 WorldScale
    {
        get
        {
            if (!Alive())
                return V3.One;
            Place();
            return worldScale;
        }
    }

    /// <summary>Pitch (positive looks down), yaw (positive turns to the right) and roll in degrees.</summary>
    public V3 Euler
    {
        get => SimMath.ReadEuler(Rotation);
        set => Rotation = SimMath.Euler(value);
    }

    public V3 LocalEuler
    {
        get => SimMath.ReadEuler(LocalRotation);
        set => LocalRotation = SimMath.Euler(value);
    }

    public V3 Right
    {
        get => Rotation * new V3(1, 0, 0);
        set => Turn(new V3(1, 0, 0), value);
    }

    public V3 Up
    {
        get => Rotation * new V3(0, 1, 0);
        set => Turn(new V3(0, 1, 0), value);
    }

    /// <summary>Setting it looks along the direction with the world's up; straight up or down keeps the yaw.</summary>
    public V3 Forward
    {
        get => Rotation * new V3(0, 0, 1);
        set
        {
            V3 f = SimMath.Normalize(value);
            // A direction without length leaves the rotation as it is.
            if (f == default)
                return;
            // Parallel to the world's up, a direction defines no yaw, so the current one is kept.
            // Pitch is -90 for up because positive pitch looks down.
            Rotation = MathF.Abs(f.Y) > 0.999999f
                ? SimMath.Euler(f.Y > 0 ? -90 : 90, Euler.Y, 0)
                : SimMath.Look(f);
        }
    }

    /// <summary>World position, rotation and scale as one matrix. Setting takes them out of it again.</summary>
    public M4 World
    {
        get => M4.Place(Position, Rotation, WorldScale);
        set
        {
            if (!Alive())
                return;
            // The first three rows are the node's axes, each stretched by its scale.
            V3 x = new(value.M11, value.M12, value.M13), y = new(value.M21, value.M22, value.M23), z = new(value.M31, value.M32, value.M33);
            V3 scale = new(SimMath.Length(x), SimMath.Length(y), SimMath.Length(z));
            // A negative triple product means the axes are mirrored, which no rotation can
            // express, so the mirroring goes into X. A scale of (1, -2, 1) comes back as (-1, 2,
            // 1) with a half turn around Z.
            if (SimMath.Dot(SimMath.Cross(x, y), z) < 0)
            {
                scale.X = -scale.X;
                x = -x;
            }
            Position = value.Translation;
            Rotation = SimMath.FromAxes(SimMath.Normalize(x), SimMath.Normalize(y), SimMath.Normalize(z));
            // The matrix holds world scale but only the local one is stored: a wanted 6 under a
            // parent scaled by 2 becomes 3.
            V3 outer = parent?.WorldScale ?? V3.One;
            LocalScale = new V3(Divide(scale.X, outer.X), Divide(scale.Y, outer.Y), Divide(scale.Z, outer.Z));
        }
    }

    public V3 ToWorld(V3 p)
    {
        if (!Alive())
            return default;
        Place();
        return worldPosition + SimMath.Rotate(worldRotation, p * worldScale);
    }

    public V3 ToLocal(V3 p)
    {
        if (!Alive())
            return default;
        Place();
        // Undoes ToWorld in reverse order: shift, rotation, then scale.
        V3 d = SimMath.Rotate(worldRotation.Inverse, p - worldPosition);
        return new V3(Divide(d.X, worldScale.X), Divide(d.Y, worldScale.Y), Divide(d.Z, worldScale.Z));
    }

    /// <summary>Turns a direction into the world; its length stays.</summary>
    public V3 DirToWorld(V3 d) => Rotation * d;

    public V3 DirToLocal(V3 d) => Rotation.Inverse * d;

    /// <summary>Gives the place in the world in one go.</summary>
    internal void ReadPlace(out V3 position, out Q rotation, out V3 scale)
    {
        // Does not ask Alive as the public getters do, so callers must check that themselves where
        // it matters.
        Place();
        position = worldPosition;
        rotation = worldRotation;
        scale = worldScale;
    }

    /// <summary>Sets the local place in one go.</summary>
    public void SetLocal(V3 position, Q rotation)
    {
        if (!Alive())
            return;
        // Both values are written before the one MarkMoved, so a follower never sees the new
        // position with the old rotation.
        localPosition = position;
        localRotation = rotation;
        MarkMoved();
    }

    /// <summary>
    /// An axis scaled to zero has no inverse; 0 keeps infinity and NaN from that division out of
    /// the local values.
    /// </summary>
    static float Divide(float a, float b) => b == 0 ? 0 : a / b;

    void Turn(V3 own, V3 towards)
    {
        // Adds the turn from the axis' present world direction to the wanted one on top of the
        // current rotation.
        if (SimMath.Normalize(towards) != default)
            Rotation = SimMath.FromTo(Rotation * own, towards) * Rotation;
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    void Place()
    {
        if (stale)
            PlaceNow();
    }

    void PlaceNow()
    {
        if (parent is null)
        {
            worldPosition = localPosition;
            worldRotation = localRotation;
            worldScale = localScale;
        }
        else
        {
            // Climbs until it meets an ancestor that is not stale. This also keeps the rule that a
            // placed node has placed parents, on which MarkMoved relies.
            parent.Place();
            worldScale = parent.worldScale * localScale;
            worldRotation = parent.worldRotation * localRotation;
            // The parent's scale stretches the offset, not the node's own: a parent at x 10 with
            // scale 2 and no rotation puts local x 1 at 12.
            worldPosition = parent.worldPosition + SimMath.Rotate(parent.worldRotation, localPosition * parent.worldScale);
        }
        stale = false;
    }

    void MarkMoved()
    {
        // Everything below is stale already and followers were told, so repeated moves between two
        // reads cost almost nothing.
        if (stale)
            return;
        // Set before the callbacks, so an OnMoved that reads this node's placement gets the new
        // one.
        stale = true;
        if (hasFollowers)
        {
            foreach (Component c in components)
            {
                // Called without Guard, so an exception reaches whoever moved the node. OnMoved
                // must not add or remove components here, as that would invalidate the
                // enumeration.
                if (c.FollowsNode)
                    c.OnMoved();
            }
        }
        foreach (Node child in children)
            child.MarkMoved();
    }
}
