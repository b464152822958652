namespace LastCamp.ContentBuilder;

/// <summary>Things that do something to those who use them: each must be known at a glance.</summary>
static partial class ModelKinds
{
    const int Signal = 0xF2B233, SignalDark = 0x3F565A;

    /// <summary>A board on springs that throws people up.</summary>
    static void SpringPad(Sketch s, Recipe r)
    {
        float size = r.Number("size", 1.7f);
        s.Trim(() =>
        {
            s.Paint(SignalDark, 0.4f);
            s.Box(new V3(0, 0.03f, 0), new V3(size + 0.2f, 0.06f, size + 0.2f), 0.02f);
            s.Paint(r.Color("color", 0xE27142), 0.2f);
            s.Box(new V3(0, 0.1f, 0), new V3(size, 0.07f, size), 0.03f);
            // Arrows that point the way it throws.
            s.Paint(0xFFE9B0, 0, 1.6f);
            for (int i = 0; i < 2; i++)
            {
                float z = -0.35f + i * 0.42f;
                s.Mirrored(() => s.Mark(V3.UnitY, new(0, 0.14f, z + 0.34f), new(0, 0.14f, z + 0.18f), new(size * 0.3f, 0.14f, z - 0.1f), new(size * 0.3f, 0.14f, z + 0.06f)));
            }
            s.Paint(SignalDark, 0.4f);
            s.Mirrored(() =>
            {
                foreach (int z in (ReadOnlySpan<int>)[-1, 1])
                    s.Cylinder(new V3(size / 2 + 0.02f, 0, z * (size / 2 + 0.02f)), new V3(size / 2 + 0.02f, 0.16f, z * (size / 2 + 0.02f)), 0.07f, sides: 8);
            });
        });
    }

    /// <summary>A gate of old stones with light between them; one comes out along z.</summary>
    static void PortalArch(Sketch s, Recipe r)
    {
        Take(s, r, "DarkStone");
        s.Mirrored(() => s.Box(new V3(1.15f, 1.3f, 0), new V3(0.5f, 2.6f, 0.6f), 0.06f));
        s.Box(new V3(0, 2.8f, 0), new V3(3, 0.45f, 0.66f), 0.06f);
        s.Trim(() =>
        {
            s.Box(new V3(0, 3.1f, 0), new V3(0.8f, 0.35f, 0.6f), 0.06f);
            s.Shine(new V3(0, 1.3f, 0.6f), 0.3f);
            s.Paint(0x5A3A9A, 0, 0.5f).Vary = 0;
            s.Cloth(1, 1, (u, v) => new V3((u - 0.5f) * 1.82f, v * 2.6f, 0));
            s.Paint(0xB98AE8, 0, 1.1f);
            for (int arm = 0; arm < 6; arm++)
                s.Cloth(24, 1, (u, v) => Whirl(u, arm * MathF.Tau / 3 + u * 5 + v * 0.8f * (1 - u * u), arm < 3 ? 0.02f : -0.02f));
            s.Paint(0xD2B0F8, 0, 1.4f);
            s.Mirrored(() =>
            {
                for (int i = 0; i < 4; i++)
                    s.Box(new V3(1.15f, 0.45f + i * 0.58f, 0.3f), new V3(0.16f, 0.16f, 0.03f), 0);
            });
        });

        static V3 Whirl(float far, float angle, float z) => new(SimMath.Cos(angle) * far * 0.88f, 1.3f + SimMath.Sin(angle) * far * 1.25f, z);
    }

    /// <summary>The guides and the winch of a lift whose platform moves along y in the middle.</summary>
    static void LiftFrame(Sketch s, Recipe r)
    {
        // Above the eye of whoever looks over the shoulder of somebody on the lift.
        const float Headroom = 3.8f;
        float top = r.Number("height", 5) + Headroom, width = r.Number("width", 2.7f);
        Take(s, r, "Yellow");
        s.Mirrored(() => s.Box(new V3(width / 2, top / 2, 0), new V3(0.16f, top, 0.16f), 0.02f));
        s.Trim(() =>
        {
            s.Box(new V3(0, top, 0), new V3(width + 0.4f, 0.22f, 0.26f), 0.03f);
            Take(s, "Iron");
            s.Cylinder(new V3(-0.25f, top + 0.25f, 0), new V3(0.25f, top + 0.25f, 0), 0.22f, sides: 12);
            s.Mirrored(() => s.Cylinder(new V3(width / 2 - 0.22f, 0, 0), new V3(width / 2 - 0.22f, top - 0.1f, 0), 0.018f, sides: 4));
        });
    }

    /// <summary>The platform of a lift, its top on y = 0.</summary>
    static void LiftPlatform(Sketch s, Recipe r)
    {
        V3 size = r.Vector("size", new V3(2.4f, 0.22f, 1.8f));
        Take(s, "Planks");
        Rgba wood = s.Color;
        s.Hit(new V3(0, -size.Y / 2, 0), size);
        s.Trim(() =>
        {
            for (int i = 0; i < 6; i++)
            {
                s.Color = wood.Times(0.88f + 0.06f * (i * 5 % 4));
                s.Box(new V3((i - 2.5f) * size.X / 6, -0.04f, 0), new V3(size.X / 6 - 0.015f, 0.08f, size.Z), 0.012f);
            }
            Take(s, "Yellow");
            s.Box(new V3(0, -size.Y / 2 - 0.03f, size.Z / 2 - 0.05f), new V3(size.X + 0.04f, size.Y - 0.06f, 0.1f), 0.015f);
            s.Box(new V3(0, -size.Y / 2 - 0.03f, -size.Z / 2 + 0.05f), new V3(size.X + 0.04f, size.Y - 0.06f, 0.1f), 0.015f);
        });
    }

    /// <summary>A smooth wall with painted arrows: one can run up here. Its outside looks along z.</summary>
    static void RunWall(Sketch s, Recipe r)
    {
        V3 size = r.Vector("size", new V3(3, 5, 0.25f));
        Take(s, r, "Steel");
        s.Box(new V3(0, size.Y / 2, 0), size, 0.03f);
        s.Trim(() =>
        {
            float z = size.Z / 2 + 0.006f;
            s.Paint(0xE27142);
            for (float y = 0.5f; y < size.Y - 0.9f; y += 1.1f)
            {
                float foot = y;
                s.Mirrored(() => s.Mark(V3.UnitZ, new(0, foot + 0.62f, z), new(size.X * 0.3f, foot + 0.25f, z), new(size.X * 0.3f, foot, z), new(0, foot + 0.37f, z)));
            }
        });
    }

    /// <summary>A leaf that turns about x = 0 and closes an opening along x.</summary>
    static void DoorLeaf(Sketch s, Recipe r)
    {
        V3 size = r.Vector("size", new V3(1.24f, 2.24f, 0.07f));
        Take(s, r, "PaleWood");
        Rgba wood = s.Color;
        s.Hit(new V3(size.X / 2, size.Y / 2, 0), size);
        s.Trim(() =>
        {
            for (int i = 0; i < 5; i++)
            {
                s.Color = wood.Times(0.9f + 0.05f * (i * 3 % 4));
                s.Box(new V3((i + 0.5f) * size.X / 5, size.Y / 2, 0), new V3(size.X / 5 - 0.01f, size.Y, 0.045f), 0.008f);
            }
            s.Color = wood.Times(0.75f);
            foreach (float y in (ReadOnlySpan<float>)[0.3f, size.Y - 0.3f])
                s.Box(new V3(size.X / 2, y, 0), new V3(size.X - 0.04f, 0.13f, size.Z + 0.02f), 0.012f);
            Take(s, "Iron");
            s.Box(new V3(size.X - 0.12f, size.Y * 0.46f, 0), new V3(0.05f, 0.16f, 0.16f), 0.015f);
        });
    }

    /// <summary>A stand for one gun, as high as a table.</summary>
    static void GunRack(Sketch s, Recipe r)
    {
        Take(s, r, "Planks");
        s.Box(new V3(0, 0.44f, 0), new V3(1.5f, 0.88f, 0.55f), 0.03f);
        s.Trim(() =>
        {
            Take(s, "Timber");
            s.Box(new V3(0, 0.91f, 0), new V3(1.6f, 0.06f, 0.64f), 0.015f);
            s.Box(new V3(0, 0.55f, 0.29f), new V3(1.1f, 0.3f, 0.03f), 0.01f);
            s.Paint(0x4D8F92, 0.1f);
            s.Box(new V3(0, 0.945f, 0), new V3(1.4f, 0.012f, 0.5f), 0);
            s.Paint(Signal, 0, 1.2f);
            s.Box(new V3(0, 0.55f, 0.307f), new V3(0.5f, 0.06f, 0.01f), 0);
        });
    }

    /// <summary>A man-sized board with rings; it stands on y = 0 and looks along z.</summary>
    static void TargetBoard(Sketch s, Recipe r)
    {
        Take(s, "PaleWood");
        s.Paint(SignalDark).Box(new V3(0, 0.95f, 0), new V3(0.62f, 1.1f, 0.07f), 0.012f);
        s.Box(new V3(0, 1.66f, 0), new V3(0.3f, 0.32f, 0.07f), 0.012f);
        s.Box(new V3(0, 0.2f, 0), new V3(0.1f, 0.42f, 0.07f), 0.012f);
        s.Trim(() =>
        {
            int[] rings = [0xF4EBDC, 0xE27142, 0xF4EBDC, 0xB5432E];
            for (int i = 0; i < rings.Length; i++)
            {
                s.Paint(rings[i]);
                s.Cylinder(new V3(0, 1.08f, 0.03f), new V3(0, 1.08f, 0.042f + i * 0.006f), 0.27f - i * 0.07f, sides: 14);
            }
            s.Paint(0xE27142);
            s.Cylinder(new V3(0, 1.67f, 0.03f), new V3(0, 1.67f, 0.045f), 0.1f, sides: 10);
        });
    }

    /// <summary>A tilted board that throws people forward, along z.</summary>
    static void BouncePad(Sketch s, Recipe r)
    {
        Take(s, "Planks");
        s.In(new V3(0, 0.85f, 0), new V3(14, 0, 0), () => s.Box(default, new V3(2, 1.7f, 0.16f), 0.03f));
        s.Trim(() =>
        {
            s.Paint(0xE27142, 0.2f);
            s.In(new V3(0, 0.85f, 0), new V3(14, 0, 0), () =>
            {
                s.Box(new V3(0, 0, 0.1f), new V3(1.7f, 1.4f, 0.06f), 0.03f);
                s.Paint(0xFFE9B0, 0, 1.6f);
                s.Mirrored(() => s.Mark(V3.UnitZ, new(0, 0.35f, 0.14f), new(0.5f, 0, 0.14f), new(0.5f, -0.2f, 0.14f), new(0, 0.15f, 0.14f)));
            });
            Take(s, "Iron");
            s.Mirrored(() => s.Beam(new V3(0.8f, 0, -0.7f), new V3(0.8f, 1.2f, -0.12f), 0.08f, 0.08f));
        });
    }

    /// <summary>An open roof on a height of its own, its ridge along z.</summary>
    static void Canopy(Sketch s, Recipe r)
    {
        V3 size = r.Vector("size", new V3(5, 1, 8));
        s.TiledRoof(size.X, size.Z, size.Y, r.Color("color", 0xC2573A));
        s.Trim(() =>
        {
            Take(s, "Timber");
            s.Mirrored(() => s.Box(new V3(size.X / 2 - 0.1f, -0.06f, 0), new V3(0.16f, 0.18f, size.Z), 0.02f));
            for (float z = -size.Z / 2; z <= size.Z / 2 + 0.1f; z += size.Z / 5)
                s.Box(new V3(0, -0.06f, z), new V3(size.X, 0.16f, 0.14f), 0.02f);
        });
    }

    /// <summary>A hurdle of two posts and striped boards along x.</summary>
    static void Hurdle(Sketch s, Recipe r)
    {
        V3 size = r.Vector("size", new V3(3, 0.95f, 0.2f));
        Take(s, "Planks");
        s.Hit(new V3(0, size.Y / 2, 0), size);
        s.Trim(() =>
        {
            s.Mirrored(() => s.Box(new V3(size.X / 2 - 0.08f, size.Y / 2 + 0.04f, 0), new V3(0.16f, size.Y + 0.08f, size.Z), 0.02f));
            int stripes = (int)(size.X / 0.42f);
            for (int i = 0; i < stripes; i++)
            {
                s.Paint(i % 2 == 0 ? 0xE27142 : 0xEFE3CA, 0.1f);
                float x = -size.X / 2 + 0.16f + (i + 0.5f) * (size.X - 0.32f) / stripes;
                s.Box(new V3(x, size.Y - 0.16f, 0), new V3((size.X - 0.32f) / stripes, 0.26f, 0.07f), 0.008f);
                s.Box(new V3(x, size.Y * 0.42f, 0), new V3((size.X - 0.32f) / stripes, 0.18f, 0.06f), 0.008f);
            }
        });
    }
}
