namespace LastCamp.Engine;

/// <summary>Chooses the point lights that matter most to a picture, and tells shaders of them.</summary>
sealed class Lamps
{
    /// <summary>A lamp is at full strength when it matters this much more than the best one left out, so none is switched at a stroke.</summary>
    const float Lead = 0.3f;

    readonly (Light Light, float Weight)[] best = new (Light, float)[FrameBlock.MostLamps + 1];
    int count;

    internal void Describe(ref FrameBlock frame, Viewpoint view, int most)
    {
        count = 0;
        foreach (Light light in Peer.Current.Get<LightList>().All)
        {
            if (light.Kind != LightKind.Point || light.Shine <= 0 || light.Range <= 0 || !view.Sees(light.Node.Layer))
                continue;
            V3 at = light.Node.Position;
            if (view.Frustum.Sees(new Box(at, new V3(light.Range))))
                Rank(light, light.Shine * light.Range * light.Range / (V3.DistanceSquared(at, view.Eye) + light.Range * light.Range), most + 1);
        }
        // The lowest tier reads its lamps without counting them.
        frame.LampColors = default;
        int shown = Math.Min(count, most);
        for (int i = 0; i < shown; i++)
        {
            (Light light, float weight) = best[i];
            float share = count > most ? SimMath.Clamp01((weight / best[most].Weight - 1) / Lead) : 1;
            frame.LampPlaces[i] = new V4(light.Node.Position, 1 / (light.Range * light.Range));
            frame.LampColors[i] = light.Color.Vector * (light.Shine * share);
        }
        frame.LampCount = new V4(shown, 0, 0, 0);
        Array.Clear(best);
    }

    void Rank(Light light, float weight, int room)
    {
        if (count == room && best[room - 1].Weight >= weight)
            return;
        int place = count < room ? count++ : room - 1;
        for (; place > 0 && best[place - 1].Weight < weight; place--)
            best[place] = best[place - 1];
        best[place] = (light, weight);
    }
}
