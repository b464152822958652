/*
 * Plays a fixed script of commands with four armed people and writes down their state as text,
 * which can be compared between programs. Run resets clock, ids and random numbers, arms everybody
 * and then gives each frame's commands before running it. Leave has to come between two runs in
 * the same arena, because Run does not clear away the people and things of the last one.
 */
using System.Text;

namespace LastCamp.Game.Tests.Items;

/// <summary>
/// Half a minute in which four people fire, reload, throw, heal, drop and pick up by command. Two programs that play it must agree on every
/// bag, magazine and hit point.
/// </summary>
sealed class Skirmish : IDisposable
{
    /// <summary>
    /// 450 frames at 15 a second are 30 s. Notes are taken at frames 29, 59 and so on to 449,
    /// fifteen in all.
    /// </summary>
    const int Length = 450, Interval = 30;

    readonly Arena arena;
    readonly List<Player> people = [];

    public Skirmish(int pictures = 1)
    {
        arena = Finds.Island(pictures);
        arena.LoadData();
    }

    /// <summary>Plays from the first frame on and tells how it went.</summary>
    public string Run()
    {
        using Peer.Scope _ = arena.Enter();
        people.Clear();
        arena.Registry.ResetClock();
        GameSceneManager.Instance!.ResetPvpIdIndex();
        // Clock, ids and random numbers start from the same values at each run; otherwise a second
        // run could not tell the same story.
        RandomSeed.inst.Init(7, 1000);
        // Numbers 0 and 1 face each other at X 100, 2 and 3 at X 104, with 14 between foes. Even
        // numbers are camp 1 and look along Z; odd ones are camp 2 and look back.
        for (int i = 0; i < 4; i++)
            people.Add(Arm(arena.Join(new V3(100 + i / 2 * 4, 0, 100 + i % 2 * 14), camp: 1 + i % 2, yaw: i % 2 * 180, id: 101 + i), i));
        var story = new StringBuilder();
        for (int frame = 0; frame < Length; frame++)
        {
            // Each person acts two frames after the one before, so number 3 fires at frame 11 and
            // not at 5. Frames below 0 match no case.
            for (int i = 0; i < people.Count; i++)
                Act(i, frame - 2 * i);
            arena.Run();
            if (frame % Interval == Interval - 1)
                Note(story, frame);
        }
        return story.ToString();
    }

    /// <summary>Sends everybody and everything back to the pools.</summary>
    public void Leave()
    {
        using Peer.Scope _ = arena.Enter();
        arena.Registry.RecycleAll(true);
        GameSceneManager.Instance!.initQuadTree(1000, 1000);
    }

    public void Dispose() => arena.Dispose();

    /// <summary>
    /// The order of the gifts is part of the script, since Act works out ids from it: number 0 gets
    /// 1001 to 1005, with the gun first and the bandages fourth.
    /// </summary>
    static Player Arm(Player player, int number)
    {
        player.charData.SetHp(9000, 9000);
        player.EquipItem(Finds.Make(number < 2 ? 201101000 : 201102000), false);
        player.Take(number < 2 ? 300400001 : Finds.HeavyAmmo, 90);
        player.Take(Finds.Frag, 2);
        player.Take(Finds.Bandage, 3);
        player.Take(Finds.Vest, 50);
        return player;
    }

    void Act(int number, int frame)
    {
        // Flipping the lowest bit pairs 0 with 1 and 2 with 3.
        Player player = people[number], foe = people[number ^ 1];
        CmdPart cmd = player.GetCmdPart();
        BagPart bag = player.GetBagPart();
        int gun = 1001 + 5 * number; // everybody was given five things, the gun first
        switch (frame)
        {
            case 5 or 140 or 330: LookAt(player, foe); cmd.On_Attack(1, 0); break;
            case 22 or 160 or 350: cmd.On_Attack(0, 0); break;
            case 25 or 165: Key(GameEnum.KeyInput.Reload); break;
            case 70: Key(GameEnum.KeyInput.DropItem, 0, gun); break;
            case 90: Key(GameEnum.KeyInput.PickUp, gun); break;
            case 110: Key(GameEnum.KeyInput.CgWeapon, 1); break;
            case 210: Key(GameEnum.KeyInput.UseItem, 0, Finds.Frag); break;
            case 215: LookAt(player, foe, -17); cmd.On_Attack(1, 0); break;
            case 225: cmd.On_Attack(0, 0); break;
            case 240: Key(GameEnum.KeyInput.UseItem, 0, Finds.Frag); break; // puts the other one away
            case 245: Key(GameEnum.KeyInput.UseItem, 0, Finds.Bandage); break;
            case 360: Key(GameEnum.KeyInput.DropItem, 1, bag.GetItemById(Finds.Bandage)?.getItemPvpId() ?? 0); break;
            // 1004 + 5 * foe is the id of the foe's bandages, 1009 for number 0. A foe who has
            // bandages again, perhaps just picked up, is left alone.
            case 400 when foe.GetBagPart().GetItemById(Finds.Bandage) is null: Key(GameEnum.KeyInput.PickUp, 1004 + 5 * (number ^ 1)); break;
        }

        void Key(int key, int value1 = 0, int value2 = 0) => cmd.On_KeyState(key, value1, value2);
    }

    static void LookAt(Player player, Player foe, float pitch = 0)
    {
        // Atan2 of X over Z gives 0 along Z: a foe 14 ahead is at 0 degrees, one 14 behind at 180.
        V3 way = foe.trans.Position - player.trans.Position;
        player.cameraCtrl.SetHV(SimMath.Atan2(way.X, way.Z) * SimMath.Degrees, pitch);
        player.GetCmdPart().On_MouseMove(0, 0, 0, 0, 0, 0, 0);
    }

    void Note(StringBuilder story, int frame)
    {
        foreach (Player player in people)
        {
            CharData data = player.charData;
            Gun? gun = player.weaponSystem.getGunByPos(1);
            // The last number tells how far this player's random numbers have been used, so one
            // draw too many shows up even if nothing else differs.
            story.AppendLine($"{frame}: {data.PvpId} {data.HPCur}+{data.ShieldCur} {player.Contents()} loaded {gun?.gunD.CurrentMagzine}/{gun?.gunD.CurrentBackMagzine} "
                + $"{data.currentUpLayerAction} {RandomSeed.inst.GetSeedIndex(data.PvpId)}");
        }
        story.AppendLine($"{new BattleHash().Now()}");
    }
}
