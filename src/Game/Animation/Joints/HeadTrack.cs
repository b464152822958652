/*
 * Works in two stages on angles in degrees relative to the body. LateUpdate first has GetLookPoint
 * pick a target, smooth its angles and weights and rebuild a point from them; SetLookAtPosition
 * then reads angles back from that point, smooths them again and shares them out between spine and
 * head. Init must come first, since without a player and a head bone both stages do nothing. The
 * smoothed values live in fields, so one call a picture is expected.
 */
namespace LastCamp.Game.Animation;

/// <summary>
/// Turns spine and head of the viewed character towards where its camera looks, or for a moment towards a given point. Both the point and the
/// turns follow softly, which gives the movement its weight.
/// </summary>
public class HeadTrack
{
    const float Far = 100;
    const int MostSpineBones = 4;

    /// <summary>
    /// The spine takes the body weight's part of the angle, the head its own weight's part of the
    /// rest. With the aiming pair, 50 degrees give the spine 40 and the head 0.8 of the other 10,
    /// together 48.
    /// </summary>
    public float strafeHeadWeight = 1, strafeBodyWeight = 0.6f;
    public float aimingHeadWeight = 0.8f, aimingBodyWeight = 0.8f;
    public float freeHeadWeight = 1, freeBodyWeight = 0.4f;
    public float smooth = 10;
    public bool followCamera = true;

    /// <summary>Looks ahead when the point lies too far aside.</summary>
    public bool cancelTrackOutOfAngle = true;

    /// <summary>
    /// X is the lowest and Y the highest angle; Math.Clamp throws if they are swapped.
    /// </summary>
    public V2 horizontalAngleLimit = new(-89, 89);
    public V2 verticalAngleLimit = new(-80, 80);
    /// <summary>
    /// Read only while Init finds the bones, so a later change waits for the next Init.
    /// </summary>
    public bool autoFindBones = true;

    /// <summary>Jumps to every aim at once, as who aims must.</summary>
    public bool ignoreSmooth;

    readonly List<Node> spine = [];
    Node? head;
    Player? player;
    /// <summary>
    /// The rotations are the first smoothing, behind the look point; the angles are the second,
    /// which the bones get.
    /// </summary>
    float yRotation, xRotation, currentHeadWeight, currentBodyWeight, yAngle, xAngle;
    V3 temporaryLookPoint;
    float temporaryLookTime;

    public V3 currentLookPosition { get; private set; }
    public V3 headPoint => head ? head!.Position : default;
    public bool lookConditions => followCamera || temporaryLookTime > 0;

    /// <summary>
    /// The share of the remaining way covered in one picture: 10 / 60 at 60 pictures a second, or
    /// all of it when smoothing is off.
    /// </summary>
    public float Smooth => ignoreSmooth ? 1 : smooth * Time.Delta;

    Node? Rig => player?.cameraCtrl is { } rig && rig ? rig.Node : null;

    public void Init(Player owner, Animator? animator)
    {
        player = owner;
        ResetValues();
        FindBones(animator);
        // The point is not used here; the call takes the first smoothing step.
        GetLookPoint();
    }

    public void ResetValues() => yRotation = xRotation = currentHeadWeight = currentBodyWeight = 0;

    public void Dispose()
    {
        head = null;
        spine.Clear();
        player = null;
    }

    void FindBones(Animator? animator)
    {
        spine.Clear();
        head = animator?.Bone(HumanBone.Head);
        if (autoFindBones)
        {
            Node? hips = animator?.Bone(HumanBone.Hips);
            // Climbs from the neck side down to the hips, which stay out so that the legs do not
            // turn along. Without hips the spine stays empty and the head turns alone.
            for (Node? at = head?.Parent; hips && at && at != hips && spine.Count < MostSpineBones; at = at!.Parent)
                spine.Add(at!);
            // Lowest bone first, so that each bone is turned after the one that carries it.
            spine.Reverse();
        }
        else if (player?.bonePos is { } known)
        {
            head = known.GetBoneTransform(HumanBone.Head);
            foreach (HumanBone bone in (ReadOnlySpan<HumanBone>)[HumanBone.Spine, HumanBone.Chest, HumanBone.UpperChest, HumanBone.Neck])
            {
                if (known.GetBoneTransform(bone) is { } found)
                    spine.Add(found);
            }
        }
        if (spine.Count == 0)
            DebugLog.Log("Headtrack Spines missing");
    }

    public void LateUpdate(bool upIK, bool headIK)
    {
        currentLookPosition = GetLookPoint();
        SetLookAtPosition(upIK, headIK);
    }

    /// <summary>Looks at a point for some time, whatever the camera does.</summary>
    public virtual void SetTemporaryLookPoint(V3 point, float time) => (temporaryLookPoint, temporaryLookTime) = (point, time);

    /// <summary>
    /// Each call uses up temporary look time and moves the smoothing on, so a second call in a
    /// picture would speed both up.
    /// </summary>
    public V3 GetLookPoint()
    {
        if (!head || player is null || Rig is not { } rig)
            return default;
        // With nothing to look at, these zeros let angles and weights glide back to straight
        // ahead.
        float headWeight = 0, bodyWeight = 0, x = 0, y = 0;
        if (lookConditions)
        {
            V3 point = rig.Position + rig.Forward * Far;
            if (temporaryLookTime > 0)
            {
                point = temporaryLookPoint;
                temporaryLookTime -= Time.Delta;
            }
            (x, y) = GetTargetAngle(point - headPoint);
            bool aims = player.charData.aimState != GameEnum.AimState.Null;
            // Who aims skips the range check: a target 120 degrees aside is held at the limit of
            // 89, while others give it up and look ahead.
            if (aims)
                (headWeight, bodyWeight) = (aimingHeadWeight, aimingBodyWeight);
            else if (cancelTrackOutOfAngle && !TargetIsOnRange(x, y))
                x = y = 0;
            else
                (headWeight, bodyWeight) = player.charData.isMoving ? (freeHeadWeight, freeBodyWeight) : (strafeHeadWeight, strafeBodyWeight);
        }
        SmoothValues(headWeight, bodyWeight, x, y);
        Node body = player.nodeTrans;
        // Pitch comes before yaw, so that the yaw keeps the height the pitch gave.
        return headPoint + SimMath.Turn(body.Up, yRotation) * (SimMath.Turn(body.Right, xRotation) * body.Forward) * Far;
    }

    /// <summary>Pitch and yaw of a direction, seen from the body.</summary>
    public (float X, float Y) GetTargetAngle(V3 direction)
    {
        Node body = player!.nodeTrans;
        V3 to = SimMath.ReadEuler(SimMath.Look(direction, body.Up)), own = body.Euler;
        // Each difference is wrapped by itself: a target at 350 and a body at 10 give 340, which
        // becomes -20.
        return (NormalizeAngle(to.X - own.X), NormalizeAngle(to.Y - own.Y));
    }

    public bool TargetIsOnRange(float x, float y) =>
        x >= verticalAngleLimit.X && x <= verticalAngleLimit.Y && y >= horizontalAngleLimit.X && y <= horizontalAngleLimit.Y;

    void SmoothValues(float headWeight, float bodyWeight, float x, float y)
    {
        float share = Smooth;
        currentHeadWeight = SimMath.Lerp(currentHeadWeight, headWeight, share);
        currentBodyWeight = SimMath.Lerp(currentBodyWeight, bodyWeight, share);
        yRotation = Within(SimMath.Lerp(yRotation, y, share), horizontalAngleLimit);
        xRotation = Within(SimMath.Lerp(xRotation, x, share), verticalAngleLimit);
    }

    /// <summary>
    /// Being smoothed a second time, a target 36 degrees aside moves the point by 6 in the first
    /// picture at 60 a second, and the bones' angle by 1.
    /// </summary>
    public virtual void SetLookAtPosition(bool upIK, bool headIK)
    {
        if (!head || player is null)
            return;
        Node body = player.nodeTrans;
        V3 to = SimMath.ReadEuler(SimMath.Look(currentLookPosition - headPoint)), own = body.Euler;
        float share = Smooth;
        xAngle = Within(SimMath.Lerp(xAngle, NormalizeAngle(to.X - own.X), share), verticalAngleLimit);
        yAngle = Within(SimMath.Lerp(yAngle, NormalizeAngle(to.Y - own.Y), share), horizontalAngleLimit);
        float x = NormalizeAngle(xAngle), y = NormalizeAngle(yAngle);
        V3 up = body.Up, right = body.Right;
        if (upIK)
        {
            // Each bone gets an equal part, and since a bone carries those above it the parts add
            // up: 40 degrees at weight 0.4 over four bones is 4 each, 16 at the top.
            foreach (Node bone in spine)
                Turn(bone, up, right, y * currentBodyWeight / spine.Count, x * currentBodyWeight / spine.Count);
        }
        // The head takes what the body's part leaves, 24 of those 40 degrees at full head weight.
        if (headIK)
            Turn(head!, up, right, NormalizeAngle(yAngle - y * currentBodyWeight) * currentHeadWeight, NormalizeAngle(xAngle - x * currentBodyWeight) * currentHeadWeight);
    }

    /// <summary>Turns a bone about the body's axes, as seen in the world.</summary>
    static void Turn(Node bone, V3 up, V3 right, float yaw, float pitch)
    {
        // Added to the bone's present rotation, which already holds the animated pose and the
        // turns of the bones below.
        Q turned = SimMath.Turn(up, yaw) * bone.Rotation;
        bone.Rotation = SimMath.Turn(right, pitch) * turned;
    }

    static float Within(float v, V2 limits) => Math.Clamp(v, limits.X, limits.Y);

    /// <summary>
    /// Wraps once only, which is enough for the difference of two angles that each lie between 0
    /// and 360.
    /// </summary>
    public static float NormalizeAngle(float angle) => angle > 180 ? angle - 360 : angle < -180 ? angle + 360 : angle;
}
