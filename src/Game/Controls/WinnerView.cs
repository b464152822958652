namespace LastCamp.Game.Controls;

/// <summary>What winners see: one of them, whose face the camera comes round to see, and then goes on around him slowly.</summary>
sealed class WinnerView
{
    /// <summary>Shares of his height: what the camera goes around, and the middle of the picture, above which his arms have room. From nearby it is his face.</summary>
    const float Chest = 0.75f, Middle = 0.62f, Face = 0.9f;

    const float Reach = 3.6f, Nearest = 1.6f, Fov = 50;

    /// <summary>Of whoever swims one sees more from above.</summary>
    const float Pitch = 4, PitchOverWater = 20;

    /// <summary>How far right of the middle he stands, clear of the words: a share of the field of view.</summary>
    const float Aside = 0.3f;

    /// <summary>How fast the camera comes round, a second, and how many degrees a second it goes on.</summary>
    const float Rate = 1.5f, Drift = 7;

    /// <summary>A view of his face from nearby is worth more than one of his back with all the room there is.</summary>
    const float FromBehind = 240;

    /// <summary>Degrees from his face to where it arrives.</summary>
    static ReadOnlySpan<float> Sides => [25, -25, 60, -60, 100, -100, 140, -140];

    float yaw, pitch, reach, aside, goal, drift;

    internal void Begin(Camera camera, Character winner)
    {
        V3 chest = At(winner, Chest), way = chest - camera.Node.Position, look = SimMath.ReadEuler(SimMath.Look(way));
        (yaw, pitch, reach, aside) = (look.Y, SimMath.DeltaAngle(0, look.X), MathF.Min(SimMath.Length(way), Reach), 0);
        float face = winner.bodyForwardAngle + 180, most = -1;
        foreach (float side in Sides)
        {
            // Of two alike, the one to which no wall bars the way.
            float worth = Free(chest, face + side) * (FromBehind - MathF.Abs(side)) + Free(chest, SimMath.LerpAngle(yaw, face + side, 0.5f));
            if (worth > most)
                (goal, most, drift) = (face + side, worth, -MathF.Sign(side) * Drift);
        }
    }

    /// <summary>Moves and turns the camera a frame's way.</summary>
    internal void Show(Camera camera, Character winner)
    {
        V3 chest = At(winner, Chest);
        float share = SimMath.Clamp01(Rate * Time.Delta);
        float next = goal + drift * Time.Delta;
        if (Free(chest, next) * Reach < Nearest)
            drift = -drift;
        else
            goal = next;
        (yaw, pitch) = (SimMath.LerpAngle(yaw, goal, share), SimMath.Lerp(pitch, winner.charData.Swims ? PitchOverWater : Pitch, share));
        V3 back = Back(yaw, pitch, Reach);
        float free = KillerView.Free(chest, back) * Reach;
        // Where a wall stands too near to him, it would be all that one sees.
        if (free < Nearest)
        {
            (yaw, reach, back) = (goal, Reach, Back(goal, pitch, Reach));
            free = MathF.Max(KillerView.Free(chest, back) * Reach, Nearest);
        }
        // A wall pushes it nearer at once, and lets it go slowly.
        reach = MathF.Min(free, SimMath.Lerp(reach, free, share));
        Node eye = camera.Node;
        eye.Position = chest + back * (reach / Reach);
        camera.Fov = SimMath.Lerp(camera.Fov, Fov, share);
        // Or the leaves of a tree would hide his face.
        camera.Clearing = Reach * 2;
        V3 look = SimMath.ReadEuler(SimMath.Look(At(winner, SimMath.Lerp(Face, Middle, reach / Reach)) - eye.Position));
        aside = SimMath.Lerp(aside, Aside, share);
        eye.Rotation = SimMath.Euler(look.X, look.Y - aside * camera.Fov, 0);
    }

    static V3 At(Character winner, float share) => winner.nodeTrans.Position + new V3(0, share * winner.charData.BodyHeight, 0);

    static float Free(V3 chest, float yaw) => KillerView.Free(chest, Back(yaw, Pitch, Reach));

    static V3 Back(float yaw, float pitch, float reach) => SimMath.Euler(pitch, yaw, 0) * new V3(0, 0, -reach);
}
