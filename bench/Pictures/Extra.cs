using LastCamp.Game.Animation;

namespace LastCamp.Bench;

/// <summary>A fighter who poses for a picture.</summary>
/// <param name="Who">One of the characters, from 0.</param>
sealed record Extra(int Who, float[] Pos, float Yaw, string State = "Idle", string Gun = Stage.Rifle, bool Enemy = false)
{
    internal Node Pose(Stage stage, V3 at)
    {
        AvatarSystem avatar = stage.Dress(Who, at);
        avatar.Node.Euler = new V3(0, Yaw, 0);
        avatar.ShowTeam(Enemy);
        Animator animator = avatar.mainObj!.Get<Animator>()!;
        animator.Culling = Culling.Always;
        animator.Set(AnimConst.m_PosYHashId, 1f);
        stage.Arm(avatar, State, Gun);
        return avatar.Node;
    }
}
