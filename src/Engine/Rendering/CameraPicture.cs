/*
 * Draws one camera's picture from start to end in Draw: targets, view and light, shadows, then
 * solid things, ground, sky, transparent things, sprites and finishing, with the features' passes
 * run in between. The frame block is the state that all this shares: Look and the shadow step fill
 * it, and SendFrame takes it to the GPU, so a value must be set before that. Collect fills the
 * draw list and seen, which the sprites and the CameraContext read later in the same frame.
 * Targets, eye and context are kept for the next frame.
 */
using System.Runtime.InteropServices;

namespace LastCamp.Engine;

/// <summary>Why a list of renderers is collected.</summary>
enum Seeing
{
    Picture,
    /// <summary>
    /// Still and moving things together, with no test of Static.
    /// </summary>
    Shadows,

    /// <summary>Only what never moves, or only what does.</summary>
    StillShadows,
    MovingShadows,
}

/// <summary>Draws what one camera sees, with all it keeps from frame to frame.</summary>
sealed class CameraPicture(Drawing drawing, Painter painter, DrawnScene scene)
{
    /// <summary>From here on, the eye was put elsewhere and did not move there, in metres a frame.</summary>
    const float Jump = 4;

    readonly DrawList list = new();
    readonly List<Renderer> seen = [];
    readonly SpriteList sprites = new();
    readonly ShadowMaps shadows = new();
    readonly Ground ground = new();
    readonly Sky sky = new();
    readonly Finishing finishing = new();
    readonly PassQueue queue = new();
    readonly GpuBuffer frameBlock = painter.Gpu.Buffer("frame", BufferUse.Block), shadowBlock = painter.Gpu.Buffer("shadow frame", BufferUse.Block);
    CameraContext? context;
    RenderTexture? color, depth;
    FrameBlock frame;
    float zoom;
    /// <summary>
    /// Set by Look and handed to the level-of-detail groups in Shows.
    /// </summary>
    bool jumped;

    internal DrawnScene Scene => scene;
    internal Painter Painter => painter;
    /// <summary>
    /// Null until the first Draw, as are the color and depth behind the two properties below.
    /// </summary>
    internal Camera Camera { get; private set; } = null!;
    internal Tier Tier { get; private set; } = Tier.Of(0);
    internal V3 Eye { get; private set; }
    internal V3 Forward { get; private set; }
    internal Frustum Frustum { get; private set; }
    internal IReadOnlyList<Renderer> Seen => seen;
    internal RenderTexture Color => color!;
    internal RenderTexture Depth => depth!;
    /// <summary>
    /// Given by reference; a change made through it reaches the GPU with the next SendFrame, not
    /// before.
    /// </summary>
    internal ref FrameBlock Frame => ref frame;
    internal int LastFrame { get; private set; }

    /// <summary>How many pictures it has drawn.</summary>
    internal int Drawn { get; private set; }

    internal void Draw(Camera camera, int width, int height)
    {
        Camera = camera;
        LastFrame = Time.FrameCount;
        Tier = drawing.TierNow;
        // Must come before Look, which takes the projection and the screen size from the new color
        // texture.
        MakeTargets(width, height);
        Look();
        // From here on Eye, Frustum and the frame block belong to this frame.
        ground.Prepare(this);
        sky.Prepare(this);

        drawing.Stages.Begin("shadows");
        V3 toSun = new(frame.Sun.X, frame.Sun.Y, frame.Sun.Z);
        bool hasShadows = Quality.Shadows && Camera.Shadows;
        if (hasShadows)
            shadows.Draw(this, painter, toSun);
        (frame.ToShadow0, frame.ToShadow1, frame.ToShadow2) = (shadows.ToShadow[0], shadows.ToShadow[1], shadows.ToShadow[2]);
        // With shadows off the matrices and layers are whatever the shadow maps last held, and the
        // reach goes out as default.
        frame.ShadowReach = hasShadows ? shadows.Reach : default;
        frame.ShadowLayers = shadows.Layers;

        drawing.Stages.Begin("solid");
        list.Clear();
        seen.Clear();
        Collect(list, Frustum, Seeing.Picture, 0);
        // Comes after the shadows for two reasons: their matrices must be in the block, and
        // DrawShadows has bound its own block to slot 0, which this replaces with the camera's.
        SendFrame();
        AimAtPicture();
        painter.Gpu.Clear(new V4(0, 0, 0, 1), true);
        Passes();
        // The passes are taken in order, and each call gives the place where the next one goes on,
        // so a pass runs once a frame.
        int pass = RunPasses(0, PassQueue.First);
        list.Prepare(painter);
        // Collect has given the skinned renderers their place among the bones, so these must be on
        // the GPU before the list is drawn.
        SendBones();
        // Queues up to 2500 are solid and go before ground and sky; 2501 to 5000 are blended over
        // them below.
        list.Draw(painter, 0, 2500);
        drawing.Stages.Begin("ground");
        ground.Draw(this);
        drawing.Stages.Begin("sky");
        sky.Draw(this);
        pass = RunPasses(pass, PassQueue.BeforeTransparent);
        drawing.Stages.Begin("transparent");
        // Prepared again, because ground, sky and passes have used the same painter since.
        list.Prepare(painter);
        list.Draw(painter, 2501, 5000);
        // The list holds the meshes of all cameras, so those of others are passed over.
        foreach ((Camera only, Mesh mesh, M4 at, Material material) in drawing.JustOnce)
        {
            if (only == camera)
                DrawNow(mesh, at, material);
        }
        DrawSprites();
        pass = RunPasses(pass, PassQueue.AfterTransparent);
        drawing.Stages.Begin("finish");
        // Gets the size that was asked for; color may be smaller, by the scale in MakeTargets.
        finishing.Draw(this, camera.Target, width, height);
        RunPasses(pass, PassQueue.Last);
        drawing.Stages.End();
        Drawn++;
    }

    internal void Stage(string name) => drawing.Stages.Begin(name);

    void DrawSprites()
    {
        // Begin takes the eye before anything is shown. Particles and lines come from seen, so
        // Collect must have run for this frame.
        sprites.Begin(Eye);
        foreach (Renderer r in seen)
        {
            switch (r)
            {
                case Particles p:
                    p.Show(sprites);
                    break;
                case LineRenderer line:
                    line.Show(sprites);
                    break;
            }
        }
        // Marks are not taken from seen, so they get the frustum themselves.
        Peer.Current.Get<Marks>().Show(sprites, Frustum);
        sprites.Draw(painter);
    }

    /// <summary>Adds what a frustum sees; things smaller than a size are left out.</summary>
    internal void Collect(DrawList into, in Frustum frustum, Seeing why, float smallest)
    {
        int now = Time.FrameCount, mask = Camera.Mask;
        foreach (ref readonly DrawnScene.Item item in scene.Items)
        {
            Renderer r = item.Owner;
            // A renderer that only casts shadows is missing from the picture, and one that casts
            // none from the shadows.
            if (r.ForcedOff || (why == Seeing.Picture ? r.Shadows == Engine.Shadows.Only : r.Shadows == Engine.Shadows.Off))
                continue;
            Node node = r.Node;
            // The camera's mask holds for shadows too: a layer it doesn't see casts none.
            if ((mask >> node.Layer & 1) == 0 || (why == Seeing.StillShadows && !node.Static) || (why == Seeing.MovingShadows && node.Static) || !frustum.Sees(item.Bounds))
                continue;
            // Half is doubled to get the full size: a largest half of 0.2 is 0.4 and falls out
            // when smallest is 0.5.
            if (why != Seeing.Picture && SimMath.Largest(item.Bounds.Half) * 2 < smallest)
                continue;
            // Measured from the eye even when the frustum is the sun's, so a thing and its shadow
            // end at the same distance. A limit of 0 means none.
            float distance = SimMath.Distance(item.Bounds.Center, Eye), limit = Camera.LayerDistance[node.Layer];
            if (limit > 0 && distance > limit)
                continue;
            float fade = 0;
            if (r.Lod is { } group && !Shows(group, r, now, why, out fade))
                continue;
            // Added before the kinds are looked up, so a renderer without any still reaches
            // DrawSprites.
            if (why == Seeing.Picture)
                seen.Add(r);
            if (r is Instances many)
            {
                AddMany(into, many, frustum, now);
                continue;
            }
            ModelInstance copy = item.Copy;
            // Extra carries the fade in X and, for a skinned renderer, the start of its bones in
            // Y.
            copy.Extra.X = fade;
            DrawKind[] kinds = scene.KindsOf(r, now);
            if (kinds.Length > 0 && r is SkinnedRenderer skinned)
                copy.Extra.Y = drawing.Bones.Start(skinned, now);
            foreach (DrawKind kind in kinds)
            {
                // Shadows take solid materials that have a pass for them; transparent ones cast
                // none.
                if (why == Seeing.Picture || (kind.Material.Queue <= 2500 && kind.Material.Pass("ShadowCaster")))
                    into.Add(kind, r, copy, distance);
            }
        }
    }

    /// <summary>
    /// Bit n of LodLevels says that the renderer belongs to level n. Still shadows take the next
    /// level, held at the last: of three levels, chosen 0 asks for bit 1 and chosen 2 for bit 2,
    /// while chosen 3 shows nothing.
    /// </summary>
    bool Shows(LodGroup group, Renderer r, int now, Seeing why, out float fade)
    {
        group.Choose(now, Eye, zoom, Tier, jumped);
        fade = 0;
        // The shadows of what stands still are coarser than it is itself.
        if (why == Seeing.StillShadows)
            return group.Chosen < group.Levels.Length && (r.LodLevels >> Math.Min(group.Chosen + 1, group.Levels.Length - 1) & 1) != 0;
        // Changed runs up to 1 during a change. At 0.25 the renderer that comes gets fade -0.75
        // and the one that leaves 0.25, so the sign tells them apart; at 1 nobody leaves any more
        // and the fade is 0.
        bool comes = (r.LodLevels >> group.Chosen & 1) != 0, leaves = group.Changed < 1 && (r.LodLevels >> group.Leaving & 1) != 0;
        // One comes in where the other goes out, point by point; who belongs to both just stays.
        fade = group.Changed >= 1 || comes == leaves ? 0 : comes ? group.Changed - 1 : group.Changed;
        return comes || leaves;
    }

    void AddMany(DrawList into, Instances many, in Frustum frustum, int now)
    {
        DrawKind[] kinds = scene.KindsOf(many, now);
        Box own = many.Mesh!.Bounds;
        // The radius of a ball round the mesh's box, so that a copy's rotation doesn't matter.
        // Only the length of its x axis is taken as scale, so copies must be scaled evenly: half
        // (1, 2, 2) gives 3, and 6 at scale 2.
        float reach = SimMath.Length(own.Half);
        foreach (ref readonly M4 at in many.Places)
        {
            V3 center = at.Point(own.Center);
            if (!frustum.Sees(new Box(center, new V3(reach * SimMath.Length(new V3(at.M11, at.M12, at.M13))))))
                continue;
            foreach (DrawKind kind in kinds)
                into.Add(kind, many, new ModelInstance(at), SimMath.Distance(center, Eye));
        }
    }

    /// <summary>Adds one renderer's parts whose queues fit, or a single part.</summary>
    internal void AddOne(DrawList into, Renderer r, int minQueue, int maxQueue, int part = -1)
    {
        // Mask, frustum and level of detail are not asked here; the caller has already chosen the
        // renderer.
        int now = Time.FrameCount;
        DrawKind[] kinds = scene.KindsOf(r, now);
        var copy = new ModelInstance(r.Node.World);
        if (kinds.Length > 0 && r is SkinnedRenderer skinned)
            copy.Extra.Y = drawing.Bones.Start(skinned, now);
        foreach (DrawKind kind in kinds)
        {
            if (kind.Material.Queue >= minQueue && kind.Material.Queue <= maxQueue && (part < 0 || kind.Part == part))
                into.Add(kind, r, copy, SimMath.Distance(r.Node.Position, Eye));
        }
    }

    /// <summary>Draws a list into the camera's picture; with a material, that one instead of everybody's own.</summary>
    internal void DrawNow(DrawList what, Material? material, int pass)
    {
        // A pass may have aimed the GPU elsewhere, by a Blit for example.
        AimAtPicture();
        what.Prepare(painter);
        // AddOne may have started bones after the last sending, so they are sent again before the
        // list is drawn.
        SendBones();
        what.Draw(painter, 0, int.MaxValue, material, pass);
    }

    internal void DrawNow(Mesh mesh, in M4 at, Material material)
    {
        AimAtPicture();
        // Without a program for the material nothing is drawn.
        if (painter.Program(material, Variant.None) is not { } program)
            return;
        var copy = new ModelInstance(at);
        painter.Copies(new ReadOnlySpan<ModelInstance>(in copy));
        painter.Apply(program, material);
        DrawnMesh drawn = painter.Mesh(mesh);
        for (int part = 0; part < mesh.Parts; part++)
            painter.Draw(new DrawCall { Program = program, Shape = drawn.Shape, State = material.State, First = drawn.First(part), Count = drawn.Count(part) });
    }

    /// <summary>Draws a list as the sun sees it, from a place on, until so many triangles are done. Gives where it stopped.</summary>
    internal int DrawShadows(DrawList what, in M4 toClip, int from = 0, int triangles = int.MaxValue)
    {
        // A copy of the block, so the camera's own ToClip stays as it is for the picture.
        FrameBlock seenBySun = frame;
        seenBySun.ToClip = toClip;
        painter.Gpu.Fill(shadowBlock, MemoryMarshal.AsBytes(new ReadOnlySpan<FrameBlock>(in seenBySun)));
        painter.Gpu.Block(0, shadowBlock);
        what.Prepare(painter);
        SendBones();
        // Passing the result as from in a later call goes on where this one stopped, so a long
        // list can be spread over several calls.
        return what.Draw(painter, 0, 2500, depthOnly: true, from, triangles);
    }

    internal void SendFrame()
    {
        painter.Gpu.Fill(frameBlock, MemoryMarshal.AsBytes(new ReadOnlySpan<FrameBlock>(in frame)));
        painter.Gpu.Block(0, frameBlock);
    }

    void SendBones() => drawing.Bones.Send(painter.Gpu, drawing.BoneBuffer);

    void Look()
    {
        Node node = Camera.Node;
        node.ReadPlace(out V3 eye, out Q turn, out _);
        // Must be compared before Eye is overwritten. In the first frame Eye is still the origin,
        // so a camera more than 4 m from there counts as having jumped.
        jumped = SimMath.Distance(eye, Eye) > Jump;
        Eye = eye;
        Forward = SimMath.Rotate(turn, V3.UnitZ);
        M4 projection = Camera.ProjectionFor(color!.Width, color.Height);
        M4 view = M4.Place(eye, turn, V3.One).Inverse();
        // A node looks along +z but the projection expects -z ahead, so z is turned round. A point
        // 5 m ahead gets z -5, and M34 of -1 makes its w 5.
        view = SimMath.Mul(view, M4.Place(default, Q.Identity, new V3(1, 1, -1)));
        // M22 / 2 turns size over distance into a share of the picture's height: at 60 degrees it
        // is 0.866, so 2 m seen from 10 m fill 0.173. The two biases stretch or shrink that.
        zoom = projection.M22 * 0.5f * Quality.LodBias * Tier.LevelBias;
        frame.ToClip = SimMath.Mul(view, projection);
        frame.FromClip = frame.ToClip.Inverse();
        Frustum = Frustum.Of(frame.ToClip);
        // The remainder is taken before the cast, so the time keeps steps finer than a millisecond
        // however long the program runs; it falls back to 0 every hour.
        frame.Eye = new V4(eye, (float)(Time.Seconds % 3600));
        frame.Screen = new V4(color.Width, color.Height, 1f / color.Width, 1f / color.Height);

        LookValues look = Peer.Current.Get<LookValues>();
        Light? sun = Peer.Current.Get<LightList>().Sun;
        // A light shines along its node's forward axis, so the way to the sun is the opposite.
        // Without a sun, a fixed direction, color and strength stand in.
        V3 toSun = sun ? -sun.Node.Forward : SimMath.Normalize(new V3(-0.60f, 0.26f, 0.75f));
        Color light = sun ? sun.Color : new Color(1, 0.74f, 0.47f);
        float strength = sun ? sun.Strength : 3.7f;
        frame.Sun = new V4(toSun, 0);
        frame.SunColor = new V4(light.R * strength, light.G * strength, light.B * strength, 0);
        frame.SkyLight = look.SkyLight.Vector;
        frame.GroundLight = look.GroundLight.Vector;
        frame.Fog = new V4(look.FogDensity, 0.018f, ground.Sea, look.Fog ? 1 : 0.4f);
        frame.Wind = new V4(look.Wind.X, look.Wind.Y, look.Wind.Z, 0);
        Mood();
    }

    // Later volumes win over earlier ones.
    void Mood()
    {
        // These values change nothing, and they remain when no volume holds the eye or
        // PostProcessing is off. A null in a profile keeps what earlier volumes gave.
        float exposure = 0, contrast = 0, saturation = 0, hue = 0, sepia = 0, inner = 1, outer = 1, blink = 0, bloom = 1;
        Color filter = Engine.Color.White;
        foreach (Volume v in Volume.All)
        {
            if (!Camera.PostProcessing || (Camera.VolumeMask >> v.Node.Layer & 1) == 0 || !v.Holds(Eye))
                continue;
            if (v.Profile.Get<ColorAdjustments>() is { Active: true } colors)
            {
                exposure = colors.Exposure ?? exposure;
                contrast = colors.Contrast ?? contrast;
                saturation = colors.Saturation ?? saturation;
                filter = colors.Filter ?? filter;
                hue = colors.HueShift ?? hue;
            }
            if (v.Profile.Get<ScreenMood>() is not { Active: true } mood)
                continue;
            bloom = mood.Bloom ?? bloom;
            sepia = mood.Sepia ?? sepia;
            // Added to what is there, where the other values replace it: -20 from the colors and
            // 0.5 from the mood give 5, a factor of 1.05 below.
            saturation += (mood.Saturation ?? 0) * 50;
            (inner, outer, blink) = (mood.InnerRing ?? inner, mood.OuterRing ?? outer, mood.Blink ?? blink);
        }
        // Exposure counts in doublings: 1 gives 2, -1 gives 0.5. Saturation -100 is grey, and less
        // than that is held at 0.
        frame.Look = new V4(MathF.Pow(2, exposure), MathF.Max(0, 1 + saturation / 100), 1 + contrast / 200, 1);
        frame.FilterColor = new V4(filter.R, filter.G, filter.B, bloom);
        frame.Mood = new V4(hue * SimMath.Radians, sepia, blink, 0);
        // Hue, contrast and saturation can be negative; their absolute values keep them from
        // cancelling each other out.
        bool any = MathF.Abs(hue) + sepia + blink + MathF.Abs(contrast) + MathF.Abs(saturation) > 0.001f;
        frame.HasMood = new V4(any ? 1 : 0, inner, outer, 0);
    }

    void MakeTargets(int width, int height)
    {
        // The root is there because both sides shrink: with at most 921600 points, 1920 by 1080
        // gets 0.667 and becomes 1280 by 720, unless the tier's own scale is smaller still.
        float scale = MathF.Min(Tier.Scale, MathF.Sqrt(Tier.MostPoints / (float)(width * height)));
        int w = Math.Max(1, (int)MathF.Round(width * scale)), h = Math.Max(1, (int)MathF.Round(height * scale));
        // A reduced picture gets a single sample. Otherwise the tier's samples are the least, and
        // the quality setting can raise them only when the camera wants Msaa.
        int samples = Tier.Scale < 1 ? 1 : Math.Clamp(Camera.Msaa ? Math.Max(Quality.Msaa, Tier.Samples) : Tier.Samples, 1, 8);
        if (color is { } now && now.Width == w && now.Height == h && now.Samples == samples)
            return;
        color?.DestroyNow();
        depth?.DestroyNow();
        color = new RenderTexture(w, h, Tier.Light ? Format.Light : Format.Color, samples) { Name = "color" };
        depth = new RenderTexture(w, h, Format.Depth, samples) { Name = "depth" };
        painter.Picture(color);
        painter.Picture(depth);
    }

    void Passes()
    {
        // Features are asked anew each frame, so what they add counts for one picture.
        queue.Clear();
        foreach (Feature f in drawing.Features)
            f.AddPasses(queue, Camera);
    }

    int RunPasses(int from, int upTo)
    {
        IReadOnlyList<(int At, Pass Pass)> passes = queue.Passes;
        // Relies on the passes being sorted by At, since it stops at the first one that is too
        // late.
        for (; from < passes.Count && passes[from].At <= upTo; from++)
        {
            context ??= new CameraContext(this);
            passes[from].Pass.Run(context);
            // The pass may have left the GPU aimed at another texture, and what follows draws into
            // the camera's picture.
            AimAtPicture();
        }
        return from;
    }

    void AimAtPicture()
    {
        painter.Gpu.Aim(painter.Picture(color!), painter.Picture(depth!));
        painter.Gpu.Area(0, 0, color!.Width, color.Height);
    }

    internal void Free()
    {
        // color and depth keep pointing at destroyed textures afterwards, so no Draw may follow.
        context?.Free();
        ground.Free();
        sky.Free();
        finishing.Free();
        color?.DestroyNow();
        depth?.DestroyNow();
    }
}
