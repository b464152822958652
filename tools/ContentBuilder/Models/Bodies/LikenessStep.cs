namespace LastCamp.ContentBuilder;

/// <summary>
/// Draws a face and a card of every outfit, under its own id; those of a character's usual outfit also stand under the character's id.
/// </summary>
sealed class LikenessStep : ContentStep
{
    const string Table = "tables/Avatar.csv", Pose = "LIKENESS";
    const int FaceSize = 256, CardWidth = 388, CardHeight = 544;

    internal override string[] Code => BodyStep.Figures;

    internal override IEnumerable<string> Units(SourceTree tree) => tree.Has(Table) ? [Table] : [];

    internal override void Build(string unit, Workbench bench)
    {
        List<CsvLine> rows = Csv.Read(bench.Text(unit));
        foreach (CsvLine row in rows.Skip(2))
        {
            string Cell(string column) => row.Cells.ElementAtOrDefault(rows[0].Cells.IndexOf(column)) ?? "";
            string skeleton = Cell("BoneName");
            string[] parts = [.. Cell("PartPathList").Split('|').Select(p => $"{BodyStep.Folder}{skeleton}/Model/{skeleton}_{p}{PropStep.Ending}")];
            if (!parts.All(bench.Has) || new ClipBook(bench, $"assets/Ani/{skeleton}/").Named(Pose) is not { } pose)
                continue;
            var body = new Body(pose);
            var studio = new Studio([.. parts.SelectMany(part => Posed(bench.Json(part), body))]);
            V3 head = body.Bones[Body.Head].At;
            byte[] face = studio.Shoot(FaceSize, FaceSize, head + new V3(0, 0.065f, 0), 0.52f).Png();
            byte[] card = studio.Shoot(CardWidth, CardHeight, head - new V3(0, 0.13f, 0), 1).Png();
            string[] ids = bool.TryParse(Cell("IsBaseAvatar"), out bool usual) && usual ? [Cell("ID"), Cell("CharID")] : [Cell("ID")];
            foreach (string id in ids)
            {
                bench.Add(Target.Bundle, $"UI/Face/{id}.png", face);
                bench.Add(Target.Bundle, $"UI/Card/{id}.png", card);
            }
        }
    }

    static IEnumerable<Corner> Posed(SourceValue? part, Body body)
    {
        var sketch = new Sketch();
        if (part is null || !Figure.Draw(sketch, new Recipe(part), enemy: false))
            return [];
        Mesh mesh = sketch.ToMesh("");
        Spot[] moves = [.. body.Bones.Select((bone, i) => Spot.Origin.From(Body.Rest.Bones[i]).In(bone))];
        return mesh.Triangles(0).Select(v =>
        {
            BoneUse use = mesh.Weights[v];
            Spot first = moves[HangingBones.Carrier(use.First)], second = moves[HangingBones.Carrier(use.Second)];
            float share = (float)use.Weight / byte.MaxValue;
            return new Corner
            {
                Place = SimMath.Lerp(second.Point(mesh.Vertices[v]), first.Point(mesh.Vertices[v]), share),
                Normal = SimMath.Lerp(second.Direction(mesh.Normals[v]), first.Direction(mesh.Normals[v]), share),
                Color = mesh.Colors[v],
                Finish = mesh.Finishes[v],
            };
        });
    }
}
