/*
 * Measures one logic frame of a crowd of full game characters. Begin creates them in pairs of
 * opposite camps with a sword each; then every LogicFrame first hands out commands and after that
 * times the game's update alone. A long warm-up comes before the toll is cleared, so only the
 * later frames count. Beside the cost, Run prints the mean speed and the share of each action,
 * which show whether the characters really did what was meant to be measured.
 */
using LastCamp.Game;
using LastCamp.Game.Objects;
using LastCamp.Game.World;

namespace LastCamp.Bench;

/// <summary>What a hundred characters cost in one logic frame while they run, jump and fight in pairs.</summary>
sealed class CharacterBench : IBench
{
    /// <summary>
    /// In logic frames: at the 15 a second that Field.Begin sets, 200 seconds of battle.
    /// </summary>
    const int WarmUp = 3000;

    /// <summary>What these characters do seldom all together. Unless they have, pools still grow in the middle of the measurement.</summary>
    static readonly string[] Rare = [GameEnum.ActionLabel.Attack_Sword_01, GameEnum.ActionLabel.DoubleJump, GameEnum.ActionLabel.AirAttack_Sword_01, GameEnum.ActionLabel.Hurt, GameEnum.ActionLabel.Jump];

    readonly Dice dice = new(9);
    readonly FrameToll toll = new();
    readonly List<Player> players = [];
    readonly List<string> seen = [];

    public string Name => "characters";
    public string About => "[--frames 900]: one logic frame of 100 characters that run, jump and fight in pairs";

    public void Run(CommandLine options)
    {
        int frames = options.Number("frames", 900);
        using Crowd crowd = new(withBodies: false);
        using (crowd.Peer.Enter())
        {
            Begin(crowd);
            for (int i = 0; i < WarmUp; i++)
            {
                // In each of the first five frames all players do the same rare action at once, so
                // that the pools meet that peak before measuring.
                if (i < Rare.Length)
                    players.ForEach(p => p.doActionSkillByLabel(Rare[i], 0, false, default, 0));
                LogicFrame(crowd, i);
            }
            toll.Clear();
            float way = 0;
            for (int i = WarmUp; i < WarmUp + frames; i++)
            {
                V3[] before = [.. players.Select(p => p.trans.Position)];
                LogicFrame(crowd, i);
                // A step of 3 or more in one frame is left out: it is a character put back into
                // town by Command, not one that ran.
                way += players.Select((p, n) => SimMath.Distance(p.trans.Position, before[n])).Where(d => d < 3).Sum();
                seen.AddRange(players.Select(p => p.charData.currentBaseAction));
            }

            toll.Print();
            // Way per frame and character times 15 frames a second: 45,000 m in 900 frames by 100
            // characters make 45,000 * 15 / 900 / 100 = 7.5 m/s.
            Measure.Print("speed", way * 15 / frames / Crowd.Characters, "m/s");
            foreach (IGrouping<string, string> action in seen.GroupBy(a => a).OrderByDescending(g => g.Count()))
                Measure.Print(action.Key, 100.0 * action.Count() / seen.Count, "%");
        }
    }

    void Begin(Crowd crowd)
    {
        ObjManager registry = Field.Begin(crowd.Peer);
        for (int i = 0; i < Crowd.Characters; i++)
        {
            Player player = registry.CreatPlayerByCharId(101010000, null, GameEnum.CtrlType.NetCtrl, -1, true)!;
            // Neighbours 0 and 1, 2 and 3 and so on get different camps, which makes partners
            // enemies.
            player.charData.camp = 1 + i % 2;
            player.charData.SetHp(1_000_000, 1_000_000);
            player.charData.AngerCur = player.charData.AngerMax; // or each would get its ultimate skill at some time during the measurement
            // An even player drops in from 4 above a place in town; the odd one after it stands
            // 1.5 beside it, so its partner must have been placed already.
            V3 place = i % 2 == 0 ? crowd.TownPlace(dice) + new V3(0, 4, 0) : players[i - 1].trans.Position + new V3(1.5f, 0, 0);
            player.trans.Position = place;
            Field.Arm(player, 102010001, 3);
            // Draws the weapon just put into slot 3, so arming has to come first.
            player.GetCmdPart().On_KeyState(GameEnum.KeyInput.CgWeapon, 3, 0);
            players.Add(player);
        }
    }

    void LogicFrame(Crowd crowd, int frame)
    {
        Command(crowd, frame);
        // Only the update is timed, not the commands. No engine frame runs here, so the render
        // frame number is moved on by hand.
        toll.Run(static () =>
        {
            ObjManager.Instance.LogicUpdate();
            ObjManager.CurrRenderFrameId++;
        });
    }

    // Everybody decides anew about once in two seconds; partners strike at each other.
    void Command(Crowd crowd, int frame)
    {
        for (int i = 0; i < players.Count; i++)
        {
            // Spreads the decisions out: player 0 decides in frames 0 and 30, player 1 in frame
            // 23, since 23 + 7 = 30. Three or four of the hundred have their turn in each frame.
            if ((frame + i * 7) % 30 != 0)
                continue;
            // Flipping the lowest bit finds the partner both ways, 6 to 7 and 7 to 6; the number
            // of players must be even.
            Player player = players[i], partner = players[i ^ 1];
            V3 at = player.trans.Position;
            if (at.X < 20 || at.Z < 20 || at.X > Crowd.Size - 20 || at.Z > Crowd.Size - 20)
                player.trans.Position = crowd.TownPlace(dice) + new V3(0, 4, 0);
            // Of eight equally wide cases four run, two jump and two strike.
            switch (dice.Next() % 8)
            {
                case < 4:
                    V3 way = SimMath.Euler(0, dice.Range(0, 360), 0) * new V3(0, 0, 1);
                    player.GetCmdPart().On_Joy_Move(way, dice.Next() % 2 == 0, false, 360, false);
                    break;
                case < 6:
                    player.GetCmdPart().On_Jump(1);
                    break;
                default:
                    player.GetCmdPart().On_Joy_Up(false);
                    player.GetMovePart().SetRotation(partner.trans.Position - player.trans.Position, true);
                    player.GetCmdPart().On_Attack(1, 0);
                    player.GetCmdPart().On_Attack(0, 0);
                    // The hurt is dealt directly, so the partner suffers it whether or not the
                    // blow itself lands.
                    partner.DoHurt(new HurtInfo { atkerPvpId = player.charData.PvpId, damage = 5, type = GameEnum.DamageType.Sword }, false, 0);
                    break;
            }
        }
    }
}
