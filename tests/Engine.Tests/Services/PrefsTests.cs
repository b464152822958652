/*
 * Checks that preferences survive restarts, damaged files, several programs on one folder and a
 * folder that cannot be written. Prefs acts on the peer whose scope is entered, and a new TestPeer
 * on the same folder stands for the next start of the program. Values live in prefs.json, with the
 * state before the last save beside it in prefs.json.old. What a peer reads is its own view, so
 * tests start another peer to see what is really stored.
 */
namespace LastCamp.Engine.Tests;

public class PrefsTests
{
    static TestPeer Start(TestFolder folder) => new(writable: folder.Path);

    [Fact]
    public void Values_keep_their_type_over_a_restart()
    {
        using var folder = new TestFolder();
        using (TestPeer test = Start(folder))
        {
            using (test.Peer.Enter())
            {
                Prefs.Set("int", -5);
                // A whole number written as 3 could come back as an int; the test wants it to
                // remain a float.
                Prefs.Set("whole float", 3f);
                Prefs.Set("float", 0.1f);
                Prefs.Set("text", "größe \"1\"\n");
                Prefs.Set("gone", 1);
                // No Save follows, so the values must be in the file by the time the peer has been
                // disposed.
                Prefs.Delete("gone");
            }
        }
        using (TestPeer test = Start(folder))
        using (test.Peer.Enter())
        {
            Assert.Equal((-5, 3f, 0.1f, "größe \"1\"\n"), (Prefs.Int("int"), Prefs.Float("whole float"), Prefs.Float("float"), Prefs.Text("text")));
            // Asking for a value as another type gives the fallback and converts nothing: 9
            // instead of 3, "x" instead of "-5".
            Assert.Equal((9, "x"), (Prefs.Int("whole float", 9), Prefs.Text("int", "x")));
            Assert.False(Prefs.Has("gone"));
            Prefs.DeleteAll();
            Prefs.Save();
            Assert.False(Prefs.Has("int"));
            Assert.Empty(test.Problems);
        }
    }

    /// <summary>
    /// The damage is an empty file, JSON that breaks off, and valid JSON that is a list where an
    /// object is needed.
    /// </summary>
    [Theory]
    [InlineData("")]
    [InlineData("{\"a\":")]
    [InlineData("[1]")]
    public void A_damaged_file_gives_way_to_the_one_before_and_never_replaces_it(string damaged)
    {
        using var folder = new TestFolder();
        using (TestPeer test = Start(folder))
        using (test.Peer.Enter())
        {
            // Two saves are needed: the second puts a = 2 in prefs.json and leaves a = 1 in the
            // .old file.
            Prefs.Set("a", 1);
            Prefs.Save();
            Prefs.Set("a", 2);
            Prefs.Save();
        }
        string file = folder.Write("prefs.json", damaged);
        // What a crash left half-written beside it is never read.
        folder.Write("prefs.json.new", "{\"a\":7}");
        using (TestPeer test = Start(folder))
        using (test.Peer.Enter())
        {
            // 1 comes from the .old file; 2 was lost with the damaged one, and 7 would mean that
            // the .new file had been read.
            Assert.Equal(1, Prefs.Int("a"));
            Assert.Equal(2, test.Problems.Count);
            Prefs.Set("b", 3);
            Prefs.Save();
            // This save must not move the damaged file over the good .old one, or a second
            // accident would leave nothing to fall back on.
            Assert.Contains("\"a\": 1", File.ReadAllText(file + ".old"));
        }
        using (TestPeer test = Start(folder))
        using (test.Peer.Enter())
            Assert.Equal((1, 3), (Prefs.Int("a"), Prefs.Int("b")));
    }

    [Fact]
    public void Programs_on_one_folder_keep_what_the_others_changed()
    {
        using var folder = new TestFolder();
        using (TestPeer test = Start(folder))
        using (test.Peer.Enter())
        {
            Prefs.Set("sound", 5);
            Prefs.Set("old", 1);
            // Kept as text because Change hands the stored text to its function and stores the
            // text it returns.
            Prefs.Set("count", "0");
        }
        using TestPeer first = Start(folder), second = Start(folder);
        // Two peers add 1 twenty times each, at the same time. The count reaches 40 only if
        // reading, adding and writing form one step across both; one lost update would leave 39 or
        // less.
        Parallel.ForEach((TestPeer[])[first, second], static test =>
        {
            using (test.Peer.Enter())
            {
                for (int i = 0; i < 20; i++)
                    Prefs.Change("count", static text => $"{int.Parse(text, System.Globalization.CultureInfo.InvariantCulture) + 1}");
            }
        });
        using (first.Peer.Enter())
        {
            Prefs.Set("sound", 7);
            Prefs.Delete("old");
            Prefs.Save();
        }
        using (second.Peer.Enter())
        {
            Prefs.Set("light", 2);
            Prefs.Save();
            // The second peer still sees the 5 it started with, even after its own save. That save
            // must write just its change to light and not put back the old sound or the deleted
            // key.
            Assert.Equal(5, Prefs.Int("sound"));
        }
        using TestPeer later = Start(folder);
        using (later.Peer.Enter())
            Assert.Equal((7, 2, "40", false), (Prefs.Int("sound"), Prefs.Int("light"), Prefs.Text("count"), Prefs.Has("old")));
        Assert.Empty(first.Problems.Concat(second.Problems));
    }

    /// <summary>There nobody writes, whatever his rights.</summary>
    [Fact]
    public void What_a_folder_holds_that_cannot_be_written_serves_until_the_end()
    {
        const string Sealed = "/proc/sys/kernel/random";
        // The folder exists on Linux only; elsewhere the test ends here and counts as passed.
        if (!Directory.Exists(Sealed))
            return;
        string borrowed;
        using (var test = new TestPeer(writable: Sealed))
        using (test.Peer.Enter())
        {
            borrowed = Paths.Writable;
            // The peer works in a borrowed folder that holds copies of the sealed files. boot_id
            // suits the comparison because it stays the same until the machine restarts.
            Assert.Equal(File.ReadAllText(Path.Combine(Sealed, "boot_id")), File.ReadAllText(Path.Combine(borrowed, "boot_id")));
            Prefs.Set("a", 1);
            Prefs.Save();
            Assert.Equal(PrefsTrouble.Unwritable, Prefs.Trouble);
            Assert.Single(test.Problems);
        }
        // The borrowed folder lasts as long as the peer, which is why its path is kept outside the
        // block.
        Assert.False(Directory.Exists(borrowed));
    }
}
