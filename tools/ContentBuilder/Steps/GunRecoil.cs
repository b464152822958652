namespace LastCamp.ContentBuilder;

/// <summary>
/// Makes a gun's recoil pattern out of the two numbers a designer thinks in: how far each shot climbs, and how far the gun sways.
/// The climb flattens after ten shots; the sway swings to and fro.
/// </summary>
static class GunRecoil
{
    const int Shots = 30;
    const int SteepShots = 10;

    /// <summary>Replaces <c>"recoil": [climb, sway]</c> by the points the game wants: where the aim stands after each shot.</summary>
    internal static SourceValue Expand(SourceValue record, Workbench bench)
    {
        if (record["recoil"] is not { } recoil)
            return record;
        if (recoil.Items is not [{ Number: { } climb }, { Number: { } sway }])
        {
            bench.Error(new Place(recoil.File, recoil.Line), "recoil is [climb, sway]");
            return record;
        }

        var points = new List<SourceValue>();
        for (int shot = 0; shot <= Shots; shot++)
        {
            double yaw = sway * Math.Sin(shot / 4.0);
            double pitch = climb * Math.Min(shot, SteepShots) + climb / 4 * Math.Max(shot - SteepShots, 0);
            points.Add(Value(new List<SourceValue> { Value(Math.Round(yaw, 4)), Value(Math.Round(pitch, 4)) }));
        }
        List<KeyValuePair<string, SourceValue>> members = record.Members!.Where(m => m.Key != "recoil").ToList();
        members.Add(new("recoilList", Value(points)));
        return new SourceValue(members, record.File, record.Line);

        SourceValue Value(object value) => new(value, recoil.File, recoil.Line);
    }
}
