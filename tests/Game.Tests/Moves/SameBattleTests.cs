using System.Globalization;

namespace LastCamp.Game.Tests.Moves;

public class SameBattleTests
{
    /// <summary>
    /// Runs through most moves. Whoever draws more pictures, or has used its pools before, must see the same battle.
    /// </summary>
    [Fact]
    public void Pictures_between_logic_frames_and_used_pools_change_nothing()
    {
        List<string> plain = Play(pictures: 1, before: false), smooth = Play(pictures: 4, before: true);
        for (int i = 0; i < plain.Count; i++)
            Assert.Equal($"{i}: {plain[i]}", $"{i}: {smooth[i]}");
    }

    static List<string> Play(int pictures, bool before)
    {
        using var arena = new Arena(pictures: pictures);
        using Peer.Scope _ = arena.Enter();
        arena.LoadAuthored();
        if (before)
        {
            Player other = arena.Join(new V3(300, 0, 300));
            foreach (string label in (string[])["Attack_Sword_01", "Jump", "Roll", "Hurt", "HurtUp", "Run", "Dash", "Sliding", "PickUp", "Crouch", "UpAttack", "Stand"])
            {
                other.Start(label);
                Run(arena, 5);
            }
            other.recycleSelfImm();
        }

        Player player = arena.Join(new V3(100, 0, 100));
        Run(arena, 5);
        var states = new List<string>();
        for (int frame = 0; frame < 260; frame++)
        {
            Act(player, frame);
            arena.RunWhole();
            V3 at = player.nodeTrans.Position;
            AniPart body = player.GetAniBasePart();
            states.Add(string.Create(CultureInfo.InvariantCulture,
                $"{player.Base()} {player.charData.currentBaseActionFrame} {player.Up()} {body.curAniName} {body.getCurrentFrame():R} {at.X:R} {at.Y:R} {at.Z:R} {player.charData.StaminaCur} {player.moveSpeed:R}"));
        }
        return states;
    }

    static void Run(Arena arena, int frames)
    {
        for (int i = 0; i < frames; i++)
            arena.RunWhole();
    }

    static void Act(Player player, int frame)
    {
        switch (frame)
        {
            case 5:
                player.Push(new V3(1, 0, 0));
                break;
            case 15 or 85 or 90:
                player.GetCmdPart().On_Jump(1);
                break;
            case 45:
                player.Push(new V3(0, 0, -1), dash: true);
                break;
            case 60:
                player.Start("Roll");
                break;
            case 120:
                player.Key(GameEnum.KeyInput.Squat);
                break;
            case 140:
                player.LetGo();
                break;
            case 145:
                player.charData.Btn_Fire = true;
                player.Start("Attack_Sword_01");
                break;
            case 175:
                player.charData.Btn_Fire = false;
                break;
            case 200:
                (player.charData.hurtActionLabel, player.charData.hurtAddToStopFrame) = ("_Base_Dead", 2);
                player.Start("HurtUp");
                break;
        }
    }
}
