/*
 * Keeps three directions in step: targetDirection is where the object should face,
 * forwardDirection is where the part takes it to face, and Node.Forward is what is seen. The
 * setters change the wanted direction or turn at once, and changeDir brings the facing towards it
 * step by step. With faceToRotation off, the steering methods and changeDir leave the node
 * unturned while forwardDirection still changes.
 */
namespace LastCamp.Game.Objects;

public sealed partial class MovePart
{
    /// <summary>
    /// A distance between the tips of two unit vectors, about 0.6 degrees.
    /// </summary>
    const float SameDirection = 0.01f;

    /// <summary>Faces a direction; zero changes nothing.</summary>
    public void SetForward(V3 forward)
    {
        if (forward == default)
            return;
        Node.Forward = forward;
        forwardDirection = Node.Forward;
    }

    /// <summary>
    /// Turns nothing yet; changeDir does, and replaces this direction if there is a goal.
    /// </summary>
    public void SetTargetRotation(float rotationY) => targetDirection = getDirByRotationY(rotationY);
    public void SetTargetDir(V3 targetDir) => targetDirection = SimMath.Normalize(Flat(targetDir));
    public void SetRotation(float dir, bool Imm) => Steer(SimMath.Normalize(getDirByRotationY(dir)), Imm);
    public void SetRotation(V3 dirV, bool Imm) => Steer(SimMath.Normalize(Flat(dirV)), Imm);

    /// <summary>The direction of a yaw in degrees.</summary>
    public V3 getDirByRotationY(float rotationY) =>
        new(SimMath.Sin(rotationY * SimMath.Radians), 0, SimMath.Cos(rotationY * SimMath.Radians));

    /// <summary>
    /// Returns a unit direction for a yaw in degrees, not an angle.
    /// </summary>
    public V3 getRotation(float dir) => SimMath.Normalize(getDirByRotationY(dir));

    /// <summary>Turns the facing by some degrees.</summary>
    public void setAddForwardDirByDir(float dir) => Face(getRotation(Node.LocalEuler.Y + dir));

    /// <summary>Turns towards the goal or the steered direction, at once or as far as one step allows.</summary>
    public void changeDir(float rotateSpeed)
    {
        if (Goal(out V3 goal))
            targetDirection = SimMath.Normalize(Flat(goal - Node.Position));
        if (targetDirection == default)
            targetDirection = forwardDirection;
        V3 facing = Node.Forward;
        // A rotateSpeed of 0 means turning at once, not standing still.
        if (rotateSpeed == 0 || ImmDir)
        {
            if (facing != targetDirection || forwardDirection != targetDirection)
                Face(targetDirection);
            return;
        }
        if (facing == targetDirection)
            return;

        // For unit vectors the length is 0 when they agree, about 1.41 at a right angle and 2 when
        // opposite.
        moveRoate = targetDirection - forwardDirection;
        float apart = SimMath.Length(moveRoate);
        if (apart < SameDirection)
        {
            forwardDirection = targetDirection;
        }
        else
        {
            // Right behind is neither left nor right.
            if (apart >= 2)
                targetDirection = Flat(SimMath.Turn(new V3(0, 1, 0), 1) * targetDirection);
            // Adding a share of the wanted direction and normalizing bends the facing without
            // passing the goal. A share of 0.1 at a right angle turns it by about 5.7 degrees; the
            // turn per step shrinks as the two come closer.
            moveRoate = targetDirection * (GameSettings.Instance.fixDeltaTime * rotateSpeed * PlaySpeed);
            forwardDirection = SimMath.Normalize(forwardDirection + moveRoate);
        }
        if (faceToRotation)
            TurnNode(SimMath.DeltaAngle(Yaw(facing), Yaw(forwardDirection)));
    }

    /// <summary>
    /// A followed object wins over targetPos, and its offset is in its own space, so it turns with
    /// it. Without one, a zero targetPos means no goal.
    /// </summary>
    bool Goal(out V3 goal)
    {
        if (target is not null)
            goal = targetOffset == default ? target.nodeTrans.Position : target.nodeTrans.ToWorld(targetOffset);
        else
            goal = targetPos;
        return target is not null || goal != default;
    }

    void Steer(V3 dir, bool immediately)
    {
        targetDirection = dir;
        if (immediately)
            Face(dir);
    }

    void Face(V3 dir)
    {
        forwardDirection = dir;
        if (faceToRotation)
            Node.Forward = dir;
    }

    /// <summary>
    /// Rebuilds the facing from the yaw, so it comes out level and forwardDirection matches the
    /// node again.
    /// </summary>
    void TurnNode(float degrees)
    {
        forwardDirection = getRotation(Yaw(Node.Forward) + degrees);
        if (degrees != 0)
            Node.Forward = forwardDirection;
    }

    /// <summary>
    /// The inverse of getDirByRotationY: +Z is 0 degrees and +X is 90, hence X before Z.
    /// </summary>
    static float Yaw(V3 dir) => SimMath.Atan2(dir.X, dir.Z) * SimMath.Degrees;
}
