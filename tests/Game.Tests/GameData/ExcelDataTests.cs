namespace LastCamp.Game.Tests.GameData;

public class ExcelDataTests
{
    [Fact]
    public void Text_file_and_scripts_give_the_same_rows_in_the_same_order()
    {
        using TestPeer server = Tables.From(Tables.Shipped);
        using TestPeer client = Tables.FromScripts(Tables.RunShippedScripts);
        foreach (string name in ExcelData.Names)
        {
            List<string> fromText, fromScripts;
            using (server.Peer.Enter())
                fromText = Tables.Describe(ExcelData.Find(name)!);
            using (client.Peer.Enter())
                fromScripts = Tables.Describe(ExcelData.Find(name)!);
            Assert.NotEmpty(fromText);
            Assert.Equal(fromText, fromScripts);
        }
        Assert.Empty(server.Problems);
        Assert.Empty(client.Problems);
    }

    [Theory]
    [InlineData("8^combo^0.5|2^note", "[0.5|2]", null)]
    [InlineData("8^combo^^note", "[]", null)]
    [InlineData("8^combo^1||2^note", "null", "Para")]
    [InlineData("8^combo^NaN^note", "null", "Para")]
    [InlineData("8^combo", "null", "Para")]
    public void A_float_list_is_read_whole_or_not_at_all(string line, string para, string? failing)
    {
        using TestPeer test = Tables.From("*BattleConfig^" + line);
        using Peer.Scope _ = test.Peer.Enter();
        float[]? read = ExcelData.BattleConfig[8].Para;
        Assert.Equal(para, read is null ? "null" : $"[{string.Join('|', read)}]");
        Assert.Equal(failing is not null, test.Problems.Exists(p => p.Contains("A mistake in the tables:") && p.Contains("BattleConfig") && p.Contains(failing!)));
    }

    [Fact]
    public void A_damaged_line_costs_only_what_is_damaged()
    {
        // Columns of EffectCharPreLoad: Id, CharType, IsUI, Name, CharId. The last line has Windows' line end.
        using TestPeer test = Tables.From(
            "*EffectCharPreLoad^1^a^True^first^7\n"
            + "*EffectCharPreLoad^2^b^1^second^x\n"
            + "*Language^5^*EffectCharPreLoad^9^c^True^planted^9\n"
            + "*EffectCharPreLoad^1^a^false^again^ +8 \r\n");
        using Peer.Scope _ = test.Peer.Enter();
        Assert.Equal([1, 2], ExcelData.EffectCharPreLoad.Keys);
        Assert.Equal(("again", false, 8), (ExcelData.EffectCharPreLoad[1].Name, ExcelData.EffectCharPreLoad[1].IsUI, ExcelData.EffectCharPreLoad[1].CharId));
        Assert.Equal(("second", false, 0), (ExcelData.EffectCharPreLoad[2].Name, ExcelData.EffectCharPreLoad[2].IsUI, ExcelData.EffectCharPreLoad[2].CharId));
        Assert.Equal(2, test.Problems.Count);
    }

    [Fact]
    public void A_key_that_is_no_number_ends_its_table_and_no_other()
    {
        using TestPeer test = Tables.From("*CharArmor^1^0\n*CharArmor^one^5\n*CharArmor^2^8\n*AvatarTime^one^5");
        using Peer.Scope _ = test.Peer.Enter();
        Assert.Equal([1], ExcelData.CharArmor.Keys);
        Assert.Equal(5, ExcelData.AvatarTime["one"].Time);
        Assert.Single(test.Problems);
    }

    [Fact]
    public void A_file_that_was_cut_off_is_noticed()
    {
        string text = Tables.Shipped;
        using TestPeer test = Tables.From(text[..text.LastIndexOf("*Des^", StringComparison.Ordinal)]);
        Assert.Contains("damaged", Assert.Single(test.Problems));
    }

    [Fact]
    public void Script_numbers_become_what_the_column_holds()
    {
        using TestPeer test = Tables.FromScripts(lua => lua.Run("""
            ExcelData = { CharArmor = {
                [3] = { ArmorTypeId = 3, DecReduction = 3.5 },
                [1] = { ArmorTypeId = 1.0, DecReduction = 2.5 },
                [2] = { ArmorTypeId = 2 },
            }, BattleConfig = { [8] = { Id = 8, Para = "0.5|2" } } }
            """, "test"));
        using Peer.Scope _ = test.Peer.Enter();
        Assert.Equal([(1, 2), (2, 0), (3, 4)], ExcelData.CharArmor.Values.Select(r => (r.ArmorTypeId, r.DecReduction)));
        Assert.Contains("DecReduction", Assert.Single(test.Problems));
        Assert.Equal([0.5f, 2f], ExcelData.BattleConfig[8].Para);
        Assert.Null(ExcelData.BattleConfig[8].Info);
        Assert.Single(test.Problems);
        Assert.Empty(ExcelData.GunWp);
        Assert.Contains("There is no table GunWp", test.Problems[1]);
    }

    [Fact]
    public void The_table_file_is_read_over_frames_and_a_missing_one_reported()
    {
        using var empty = new TestFolder();
        foreach ((string packaged, bool there) in new[] { (Tables.Packaged, true), (empty.Path, false) })
        {
            using var test = new TestPeer(packaged);
            using Peer.Scope _ = test.Peer.Enter();
            Routine reading = new Node("Boot").Add<Starter>().StartRoutine(ExcelData.InitContent());
            Assert.True(SpinWait.SpinUntil(() =>
            {
                test.Run();
                return reading.Done;
            }, TimeSpan.FromSeconds(20)));
            Assert.Equal(there, ExcelData.cacheData.Length > 0);
            Assert.Equal(there, !test.Problems.Exists(p => p.Contains("The tables can't be read:")));
        }
    }

    sealed class Starter : Component;
}
