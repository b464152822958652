namespace LastCamp.ContentBuilder;

/// <summary>A house among many on the horizon: some sixty triangles.</summary>
sealed partial class Building
{
    const float Eaves = 0.45f;

    void DrawFar()
    {
        s.Surface = "";
        s.Vary = 0;
        EachWall(FarWall);
        V3 h = size / 2;
        if (isFlat)
        {
            s.Paint(Footing).Mark(V3.UnitY, new(-h.X, size.Y, -h.Z), new(h.X, size.Y, -h.Z), new(h.X, size.Y, h.Z), new(-h.X, size.Y, h.Z));
            return;
        }
        float x = h.X + Eaves, foot = size.Y - Eaves * rise / h.Z, ridge = size.Y + rise + 0.15f;
        s.Paint(tiles);
        foreach (int z in (ReadOnlySpan<int>)[-1, 1])
            s.Mark(new V3(0, 1, z), new(-x, foot, z * (h.Z + Eaves)), new(x, foot, z * (h.Z + Eaves)), new(x, ridge, 0), new(-x, ridge, 0));
    }

    void FarWall(int side)
    {
        float half = Half(side);
        s.Paint(plaster).Panel(-half, -0.5f, half, size.Y, 0);
        if (side % 2 == 1 && !isFlat)
            s.Mark(V3.UnitZ, new(-half, size.Y, 0), new(half, size.Y, 0), new(0, size.Y + rise, 0));
        foreach (Bay bay in Bays(side))
        {
            float wide = DoorHalf(bay), sill = bay.Y + bay.Sill;
            if (bay.IsDoor)
                s.Paint(shutters).Panel(bay.X - wide, bay.Y, bay.X + wide, bay.Y + 2.3f, 0.05f);
            if (!bay.IsWindow)
                continue;
            s.Paint(shutters).Panel(bay.X - 0.85f, sill, bay.X + 0.85f, sill + 1.2f, 0.04f);
            s.Paint(IsLit(bay, new Dice(bay.Seed)) ? 0xFFC874 : 0x4D6C7C, 0.3f, 0.3f).Panel(bay.X - 0.45f, sill, bay.X + 0.45f, sill + 1.2f, 0.07f);
        }
    }
}
