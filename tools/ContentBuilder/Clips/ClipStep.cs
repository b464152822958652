/*
 * Builds the clips of one source file at a time: Build reads the whole folder into a ClipBook,
 * picks the clips that stand in this file, and has Solve turn each Movement into a Clip for the
 * bundle. Reload clips give a second clip for the gun, made by GunClips from the same movement.
 */
namespace LastCamp.ContentBuilder;

/// <summary>Turns the movements of characters into clips: the turn of every bone thirty times a second, with the tracks of both soles beside them.</summary>
sealed class ClipStep : ContentStep
{
    const string Folder = "assets/Ani/";

    internal override string[] Code => ["tools/ContentBuilder/Clips", "tools/ContentBuilder/Models/Recipe.cs", "src/Engine/Maths", "src/Engine/Animation"];

    internal override IEnumerable<string> Units(SourceTree tree) => tree.Below(Folder, ClipBook.Ending);

    internal override void Build(string unit, Workbench bench)
    {
        string folder = unit[..(unit.LastIndexOf('/') + 1)];
        // The book covers the whole folder because a clip may be "like" one from another file; the
        // filter below keeps to this unit.
        var book = new ClipBook(bench, folder);
        foreach (string name in book.Names.Where(n => book.FileOf(n) == unit))
        {
            foreach (Movement movement in book.Movements(name))
            {
                bench.Add(Target.Bundle, $"{Workbench.AssetPath(folder + movement.Name)}.clip", Solve(movement).Write(), nameof(Clip));
                if (name.EndsWith("_Reload", StringComparison.Ordinal) || name.EndsWith("_ReloadFast", StringComparison.Ordinal))
                    bench.Add(Target.Bundle, $"{GunClips.Folder}{name}.clip", GunClips.Of(movement).Write(), nameof(Clip));
                if (name.EndsWith("_Reload_Loop", StringComparison.Ordinal))
                    bench.Add(Target.Bundle, $"{GunClips.Folder}{name}.clip", GunClips.OfShells(movement).Write(), nameof(Clip));
            }
        }
    }

    internal static Clip Solve(Movement movement)
    {
        ControlPose[] poses = movement.Sample();
        Body[] bodies = Array.ConvertAll(poses, p => new Body(p, movement.Blade));
        Body? below = movement.Over is { } over ? new Body(over, movement.Blade) : null;
        var clip = new Clip { Length = movement.Length, Loop = movement.Loop, Events = movement.Events, Pace = movement.Pace, Tracks = new ClipTrack[Body.Count] };
        for (int b = 0; b < Body.Count; b++)
        {
            Spot[] track = Array.ConvertAll(bodies, body => Bones.Local(body, b));
            if (below is not null)
            {
                // With an "over" pose the tracks hold only the difference from it: a bone that
                // stands as in that pose gets no shift and no turn. start.Turn times the result
                // gives the full turn back.
                Spot start = Bones.Local(below, b);
                track = Array.ConvertAll(track, s => new Spot(s.At - start.At, start.Turn.Inverse * s.Turn));
            }
            // Most bones only turn.
            bool moves = b is Body.Hips or Body.Pack or Body.Weapon;
            clip.Tracks[b] = new ClipTrack { Node = Body.Names[b], Turns = Array.ConvertAll(track, static s => s.Turn), Places = moves ? Array.ConvertAll(track, static s => s.At) : [] };
        }
        // Differences have no place on the ground of their own, so only whole movements get sole
        // tracks.
        if (below is null)
            clip.Soles = [Array.ConvertAll(bodies, static b => b.Soles[0]), Array.ConvertAll(bodies, static b => b.Soles[1])];
        return clip;
    }
}
