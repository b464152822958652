namespace LastCamp.Game.Tests.Objects;

public class SameBitsTests
{
    const int Fighters = 8;

    [Theory]
    [InlineData(1)]
    [InlineData(4)]
    public void Among_hills_walls_and_steps_a_used_character_fights_like_a_new_one(int pictures)
    {
        using var fresh = new Skirmish(pictures);
        using var used = new Skirmish(pictures);
        used.Play(200);
        used.SendHome();
        used.Begin();
        for (int i = 0; i < 8; i++)
            Assert.Equal(fresh.Play(60), used.Play(60));
        Assert.True(fresh.Travelled > 100, $"they went {fresh.Travelled} m");
        Assert.Empty(fresh.Problems);
    }

    /// <summary>Fighters who run, jump, roll and strike at random among hills, walls and steps.</summary>
    sealed class Skirmish : IDisposable
    {
        readonly Arena arena;
        readonly List<Player> fighters = [];
        readonly List<V3> starts = [];
        uint dice;

        public Skirmish(int pictures)
        {
            arena = new Arena(pictures: pictures);
            using Peer.Scope _ = arena.Enter();
            const int Cells = 40;
            var heights = new ushort[(Cells + 1) * (Cells + 1)];
            for (int i = 0; i < heights.Length; i++)
                heights[i] = (ushort)Roll(65535);
            var hills = new Node("hills") { Layer = (int)ELayer.Terrain, Position = new V3(460, 0, 460) };
            hills.Add<TerrainCollider>().Terrain = new Terrain(Cells, 2, 0, 1.2f, heights);
            for (int i = 0; i < 30; i++)
            {
                var box = new Node("box") { Layer = (int)ELayer.Bound, Position = new V3(480 + Roll(40), Roll(2), 480 + Roll(40)), Euler = new V3(0, Roll(360), 0) };
                box.Add<BoxCollider>().Size = new V3(1 + Roll(5), 0.3f + Roll(3), 1 + Roll(5));
            }
            Begin();
        }

        public float Travelled { get; private set; }
        public List<string> Problems => arena.Problems;

        public void Begin()
        {
            using Peer.Scope _ = arena.Enter();
            ObjManager.CurrRenderFrameId = 0;
            dice = 1;
            for (int i = 0; i < Fighters; i++)
            {
                Player player = ObjManager.Instance.CreatPlayerByCharId(101010000, null, GameEnum.CtrlType.NetCtrl, 101 + i, true)!;
                player.charData.camp = 1 + i % 2;
                player.trans.Position = new V3(490 + i % 4 * 6, 8, 490 + i / 4 * 6);
                player.trans.Euler = default;
                player.BeBronOnGrond();
                fighters.Add(player);
            }
        }

        public void SendHome()
        {
            using Peer.Scope _ = arena.Enter();
            ObjManager.Instance.RecycleAll(immediate: true);
            ObjManager.Instance.charDataDic.Clear();
            fighters.Clear();
        }

        /// <summary>Plays some logic frames and sums up everything that everybody must agree on.</summary>
        public ulong Play(int frames)
        {
            using Peer.Scope _ = arena.Enter();
            for (int i = 0; i < frames; i++)
            {
                starts.Clear();
                foreach (Player player in fighters)
                {
                    starts.Add(player.trans.Position);
                    Command(player);
                }
                arena.Run();
                for (int f = 0; f < fighters.Count; f++)
                    Travelled += SimMath.Distance(starts[f], fighters[f].trans.Position);
            }
            return Hash();
        }

        public void Dispose() => arena.Dispose();

        void Command(Player player)
        {
            switch (Roll(40))
            {
                case < 2:
                    float angle = Roll(360) * SimMath.Radians;
                    player.GetCmdPart().On_Joy_Move(new V3(SimMath.Sin(angle), 0, SimMath.Cos(angle)), Roll(2) < 1, false, 0, false);
                    break;
                case < 3:
                    player.GetCmdPart().On_Joy_Up(true);
                    break;
                case < 4:
                    player.GetCmdPart().On_Jump(1);
                    break;
                case < 5:
                    player.GetCmdPart().On_KeyState(GameEnum.KeyInput.Roll, 0, 0);
                    break;
                case < 6:
                    player.GetCmdPart().On_KeyState(GameEnum.KeyInput.Squat, 0, 0);
                    break;
            }
        }

        ulong Hash()
        {
            ulong hash = 14695981039346656037;
            foreach (Player player in fighters)
            {
                V3 at = player.trans.Position, ahead = player.trans.Forward;
                foreach (float f in (float[])[at.X, at.Y, at.Z, ahead.X, ahead.Z])
                    Mix(BitConverter.SingleToUInt32Bits(f));
                Mix((uint)player.charData.HPCur);
                Mix((uint)player.charData.StaminaCur);
                Mix((uint)player.GetCurStateID());
                foreach (char c in player.charData.currentBaseAction)
                    Mix(c);
            }
            return hash;

            void Mix(uint value) => hash = (hash ^ value) * 1099511628211;
        }

        float Roll(float below)
        {
            dice = dice * 1664525 + 1013904223;
            return (dice >> 8) / 16777216f * below;
        }
    }
}
