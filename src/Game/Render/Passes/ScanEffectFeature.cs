namespace LastCamp.Game.Render;

/// <summary>Lays each running scan over the picture, one after the other.</summary>
public sealed class ScanEffectFeature : Feature
{
    readonly ScanEffectPass pass = new();

    public override void AddPasses(PassQueue queue, Camera camera)
    {
        if (ScanEffectObj.list.Count > 0 || queue.WarmsUp)
            queue.Add(PassQueue.AfterTransparent, pass);
    }

    sealed class ScanEffectPass : Pass
    {
        static readonly int Pos = Shader.Id("_pos"), Dir = Shader.Id("_dir"), Radius = Shader.Id("_radius"), Angle = Shader.Id("_angle"), Width = Shader.Id("_width"),
            Power = Shader.Id("_power"), Lines = Shader.Id("_scanMaskIntensity"), Strength = Shader.Id("_colorIntensity"), MainColor = Shader.Id("_mainColor"), Mode = Shader.Id("_blendMode");

        readonly List<Material> materials = [];

        public override void Run(PassContext x)
        {
            IReadOnlyList<ScanEffectObj> scans = ScanEffectObj.list;
            for (int i = 0; i < scans.Count; i++)
            {
                ApplyParameters(MaterialFor(i), scans[i]);
                x.Cover(materials[i]);
            }
            if (scans.Count == 0)
                x.Cover(MaterialFor(0));
        }

        Material MaterialFor(int place)
        {
            if (place == materials.Count)
                materials.Add(new Material(Shader.Find("Hidden/Project/PostProcess/ScanEffect")));
            return materials[place];
        }

        static void ApplyParameters(Material m, ScanEffectObj scan)
        {
            m.Set(Pos, new V4(scan.ScanPos, 0));
            m.Set(Dir, new V4(scan.ScanDir, 0));
            m.Set(Radius, scan.Radius);
            m.Set(Angle, scan.angle);
            m.Set(Width, scan.width);
            m.Set(Power, scan.power);
            m.Set(Lines, scan.scanMaskIntensity);
            m.Set(Strength, scan.Intensity);
            m.Set(MainColor, scan.mainColor);
            m.Set(Mode, (float)scan.blendMode);
        }
    }
}
