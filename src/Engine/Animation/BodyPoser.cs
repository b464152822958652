/*
 * Mixes the clips that an animator plays into one local pose for the bones of a body and writes it
 * to their nodes. Of finds the nodes and takes their present pose as rest; each call of Pose
 * starts from that rest and works up through the layers. For each layer Add fills the caller's
 * sum, and Replace or LayOver brings it into turns and places, which share their index with
 * data.Bones. Footwork then fits the soles to the ground, and Stand bends the legs to them before
 * anything reaches the nodes.
 */
namespace LastCamp.Engine;

/// <summary>
/// Puts the clips of all layers together to one pose: directions, upper body, what is added, and at last the legs, which stand where the
/// soles are, however the clips are mixed and however fast the body really goes.
/// </summary>
sealed class BodyPoser
{
    readonly AnimatorData data;
    readonly Node[] nodes;
    readonly int[] parents;
    readonly Spot[] rest;
    readonly bool[][] masks;
    readonly int[] steady;
    readonly int[][] legs;
    readonly int hips;

    // The finished pose, relative to the bones above.
    readonly Q[] turns;
    readonly V3[] places;
    readonly Sole[] soles = new Sole[2];
    /// <summary>
    /// Keeps speed, footholds and sink from one frame to the next, so a poser belongs to a single
    /// body.
    /// </summary>
    readonly Footwork footwork = new();

    BodyPoser(AnimatorData data, Node[] nodes)
    {
        this.data = data;
        this.nodes = nodes;
        int count = nodes.Length;
        // A bone whose parent is not in the list gets -1, which ends each walk upwards.
        parents = Array.ConvertAll(nodes, n => Array.IndexOf(nodes, n.Parent!));
        rest = Array.ConvertAll(nodes, static n => new Spot(n.LocalPosition, n.LocalRotation));
        masks = Array.ConvertAll(data.Layers, Mask);
        steady = Array.ConvertAll(data.Layers, l => Array.IndexOf(data.Bones, l.Steady));
        hips = Array.IndexOf(data.Bones, nameof(HumanBone.Hips));
        legs = [Leg("Left"), Leg("Right")];
        (turns, places) = (new Q[count], new V3[count]);
    }

    /// <summary>Null when the body lacks bones.</summary>
    internal static BodyPoser? Of(AnimatorData data, Node body)
    {
        var nodes = new Node[data.Bones.Length];
        for (int i = 0; i < nodes.Length; i++)
        {
            if (body.Descendant(data.Bones[i]) is not { } bone)
            {
                Log.Write(Level.Error, $"The body has no bone '{data.Bones[i]}'", body);
                return null;
            }
            nodes[i] = bone;
        }
        return new BodyPoser(data, nodes);
    }

    int[] Leg(string side) => [.. new[] { "UpperLeg", "LowerLeg", "Foot" }.Select(b => Array.IndexOf(data.Bones, side + b))];

    /// <summary>
    /// A listed bone takes all bones below it along. This reads the parent's entry, so data.Bones
    /// must name parents before their children.
    /// </summary>
    bool[] Mask(AnimatorLayer layer)
    {
        bool[] mask = new bool[nodes.Length];
        for (int i = 0; i < mask.Length; i++)
            mask[i] = layer.Bones.Length == 0 || Array.IndexOf(layer.Bones, data.Bones[i]) >= 0 || (parents[i] >= 0 && mask[parents[i]]);
        return mask;
    }

    internal void Pose(Animator animator, PoseSum sum, float dt)
    {
        for (int i = 0; i < nodes.Length; i++)
            (places[i], turns[i]) = rest[i];
        // Soles and pace start from nothing too, or Replace would blend into those of the last
        // frame.
        soles[0] = soles[1] = default;
        V3 pace = default;
        ReadOnlySpan<LayerState> layers = animator.States;
        for (int l = 0; l < layers.Length; l++)
        {
            sum.Begin(nodes.Length);
            foreach (Playback playing in layers[l].Playing)
            {
                Add(animator, sum, playing, animator.SpeedOf(layers[l]), dt);
                if (!layers[l].Layer.Additive)
                    continue;
                // One shock after the other: turns add up only when each is made.
                LayOver(sum, masks[l]);
                // Begins anew so that the next shock does not contain this one, and Replace below
                // finds nothing left to lay over the pose.
                sum.Begin(nodes.Length);
            }
            Replace(sum, masks[l], steady[l], ref pace);
        }
        // Needs the soles and pace of all layers. Sink and tilt come out of it, so the hips are
        // lowered next and the legs are solved last, from the lowered hips.
        footwork.Fit(soles, animator, pace, dt);
        if (hips >= 0)
            places[hips].Y -= footwork.Sink;
        Stand(0);
        Stand(1);
        for (int i = 0; i < nodes.Length; i++)
            nodes[i].SetLocal(places[i], turns[i]);
    }

    void Add(Animator animator, PoseSum sum, Playback playing, float speed, float dt)
    {
        AnimatorState state = playing.State;
        float share = playing.Share * playing.Presence;
        if (share <= 0.001f)
            return;
        if (state.Blend.Length == 0 || state.Slot != "")
        {
            // Playing.Time counts in clip lengths: 0.5 is the middle of any clip, which keeps long
            // and short clips of a blend in step.
            if (animator.ClipOf(state) is { } clip && clip)
                sum.Add(clip, data.MapOf(clip), playing.Time * clip.Length, share, speed);
            return;
        }
        playing.Weights.Follow(state, animator, dt);
        for (int i = 0; i < state.Blend.Length; i++)
        {
            float weight = playing.Weights.All[i] * share;
            if (weight > 0.002f && state.Blend[i].Clip is { } clip && clip)
                sum.Add(clip, data.MapOf(clip), playing.Time * clip.Length, weight, speed);
        }
    }

    void Replace(PoseSum sum, bool[] mask, int steadyBone, ref V3 pace)
    {
        // Must come before the loop, which reads the turns that this changes in the sum.
        if (steadyBone >= 0 && sum.Shares[steadyBone] > 0)
            KeepDirection(sum, steadyBone);
        for (int i = 0; i < nodes.Length; i++)
        {
            // A share below 1 lets the layers beneath through: at 0.3 the bone keeps 70 percent of
            // their turn.
            float share = MathF.Min(1, sum.Shares[i]);
            if (!mask[i] || share <= 0)
                continue;
            Q turn = SimMath.Normalize(sum.Turns[i]);
            turns[i] = share >= 0.999f ? turn : Mix(turns[i], turn, share);
            float placeShare = sum.PlaceShares[i];
            // Places have shares of their own. With a sum of 0.03 at share 0.5 the mean is 0.06,
            // and a bone at 0.02 goes half the way, to 0.04.
            if (placeShare > 0)
                places[i] += (sum.Places[i] / placeShare - places[i]) * MathF.Min(1, placeShare);
        }
        // Only a layer that moves the left upper leg may say where both soles stand.
        if (sum.SoleShare <= 0 || legs[0][0] < 0 || !mask[legs[0][0]])
            return;
        float all = MathF.Min(1, sum.SoleShare);
        for (int s = 0; s < 2; s++)
        {
            ref Sole to = ref soles[s];
            Sole from = sum.Soles[s];
            float part = 1 / sum.SoleShare;
            to.Place += (from.Place * part - to.Place) * all;
            to.Yaw += (from.Yaw * part - to.Yaw) * all;
            to.Pitch += (from.Pitch * part - to.Pitch) * all;
            to.Hold += (from.Hold * part - to.Hold) * all;
        }
        pace += (sum.Pace / sum.SoleShare - pace) * all;
    }

    /// <summary>Turns the trunk so that a bone looks where it does in the clip, spread over the bones between it and the hips.</summary>
    void KeepDirection(PoseSum sum, int bone)
    {
        Q wanted = Q.Identity;
        int steps = 0;
        // Walks upwards and multiplies from the left, which gives the bone's whole direction in
        // the clip.
        for (int i = bone; i >= 0; i = parents[i])
        {
            wanted = SimMath.Normalize(sum.Turns[i]) * wanted;
            steps += i == hips ? 0 : 1;
        }
        // The same direction seen from the hips as the layers so far have turned them.
        Q left = turns[hips].Inverse * wanted;
        Q part = Mix(Q.Identity, left, 1f / steps), rest = left;
        for (int i = bone, k = steps; i != hips && i >= 0; i = parents[i], k--)
        {
            // With three bones the lower two in the chain get a third each, and the one next to
            // the hips gets what remains. Mix only comes near an exact third, so this remainder
            // makes the product right. The local rest hides the field of that name.
            Q own = k == 1 ? rest : part;
            sum.Turns[i] = own;
            rest = rest * own.Inverse;
        }
    }

    void LayOver(PoseSum sum, bool[] mask)
    {
        for (int i = 0; i < nodes.Length; i++)
        {
            float share = sum.Shares[i];
            if (!mask[i] || share <= 0)
                continue;
            // What is missing to a whole turn is none.
            Q turn = sum.Turns[i];
            PoseSum.AddTurn(ref turn, Q.Identity, MathF.Max(0, 1 - share));
            turns[i] = SimMath.Normalize(turns[i] * SimMath.Normalize(turn));
            // Not divided by the share: a weak shock moves the bone only a little.
            places[i] += sum.Places[i];
        }
    }

    void Stand(int side)
    {
        int[] leg = legs[side];
        Sole sole = soles[side];
        if (sole.Hold <= 0.01f || leg[0] < 0 || hips < 0)
            return;
        var body = new Spot(places[hips], turns[hips]);
        // Follows the chain down from the hips, so each leg bone must hang directly on the one
        // before it, and a skeleton with an upper leg must have the lower leg and foot too.
        Spot upper = new Spot(places[leg[0]], turns[leg[0]]).In(body), lower = new Spot(places[leg[1]], turns[leg[1]]).In(upper), foot = new Spot(places[leg[2]], turns[leg[2]]).In(lower);
        float thigh = SimMath.Length(places[leg[1]]), shin = SimMath.Length(places[leg[2]]);
        if (sole.Hold > 0.9f)
            sole.Raise(upper.At, (thigh + shin) * 0.992f);
        // The place is taken out of the sole and put into the outer spot, so that it counts once
        // and the foot tilts about the sole.
        Spot flat = (sole with { Place = default }).Foot().In(new Spot(sole.Place, footwork.Tilt(side)));
        // Hold decides between clip and ground: at 0.5 the ankle is halfway between the two.
        V3 ankle = foot.At + (flat.Point(new V3(0, Sole.Ankle, 0)) - foot.At) * sole.Hold;
        // Middle takes the ankle by reference and may move it, so the turn of the shin is made
        // afterwards.
        V3 bend = upper.Direction(new V3(0, 0, 1)), knee = TwoBones.Middle(upper.At, ref ankle, thigh, shin, bend);
        Q upperTurn = TwoBones.Turn(knee - upper.At, bend), lowerTurn = TwoBones.Turn(ankle - knee, bend), footTurn = Mix(foot.Turn, flat.Turn * Sole.OfBone, sole.Hold);
        // The turns so far are relative to what the hips hang on; each is now made relative to the
        // bone above.
        turns[leg[0]] = body.Turn.Inverse * upperTurn;
        turns[leg[1]] = upperTurn.Inverse * lowerTurn;
        turns[leg[2]] = lowerTurn.Inverse * footTurn;
    }

    static Q Mix(Q a, Q b, float t)
    {
        Q sum = new(a.X * (1 - t), a.Y * (1 - t), a.Z * (1 - t), a.W * (1 - t));
        PoseSum.AddTurn(ref sum, b, t);
        return SimMath.Normalize(sum);
    }
}
