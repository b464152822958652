/*
 * Tests bundles, zip files whose index.json lists the assets inside, from fetching to unloading.
 * Zip builds them in memory, and the tests put them into a folder or on a local server. Fetch then
 * asks for one and runs frames until the operation is done, since its result and bundle can only
 * be read after that. The tests also cover damaged files, the store of downloaded versions and the
 * manifest of versions and needs.
 */
using System.IO.Compression;

namespace LastCamp.Engine.Tests;

public class BundleTests
{
    /// <summary>
    /// Writes the given files and then the index. Each writer is closed before the next entry
    /// opens, as a zip being created allows one open entry at a time.
    /// </summary>
    internal static byte[] Zip(string index, params (string Name, string Text)[] files)
    {
        using var memory = new MemoryStream();
        // The archive writes its directory when disposed, so this block must end before the bytes
        // are taken; leaveOpen keeps the memory usable until then.
        using (var zip = new ZipArchive(memory, ZipArchiveMode.Create, leaveOpen: true))
        {
            foreach ((string name, string text) in files.Append(("index.json", index)))
            {
                using var writer = new StreamWriter(zip.CreateEntry(name).Open());
                writer.Write(text);
            }
        }
        return memory.ToArray();
    }

    /// <summary>
    /// The index is out of order on purpose of the sorting test, lists an entry that the zip lacks,
    /// and has a gun whose model lies in another bundle.
    /// </summary>
    static byte[] Guns => Zip("""
        {"scene":false,"assets":[
         {"path":"Data/Badger.json","type":"GunRecord","entry":"b.json"},
         {"path":"Data/Anvil.json","type":"GunRecord","entry":"a.json"},
         {"path":"Data/Notes.txt","type":"TextFile","entry":"n.txt"},
         {"path":"Data/Lost.json","entry":"lost.json"}]}
        """, ("b.json", """{"Label":"b","Model":"@Gun/Model"}"""), ("a.json", """{"Label":"a"}"""), ("n.txt", "hello"));

    /// <summary>
    /// Every bundle is asked for under the name "guns" and version "1", whatever it holds; these
    /// two are also the key in the store.
    /// </summary>
    static BundleFetch Fetch(TestPeer test, string url, bool cache = false)
    {
        BundleFetch fetch = Bundles.Fetch(url, "guns", "1", cache);
        Wait(test, fetch);
        return fetch;
    }

    internal static void Wait(TestPeer test, AsyncOp op) => test.RunUntil(() => op.Done);

    [Fact]
    public void A_bundle_gives_its_assets_by_path_type_and_in_order()
    {
        using var folder = new TestFolder();
        string guns = folder.Write("guns", Guns);
        // This index gives neither type nor entry: the entry is then found under the path itself.
        string models = folder.Write("models", Zip("""{"assets":[{"path":"Gun/Model.node"}]}""", ("Gun/Model.node", "{}")));
        using var test = new TestPeer();
        using (test.Peer.Enter())
        {
            Bundle model = Fetch(test, models).Bundle!;
            BundleFetch fetch = Fetch(test, new Uri(guns).AbsoluteUri);
            Assert.Equal(FetchResult.Ok, fetch.Result);
            // An entry that is missing is reported, but the fetch succeeds and the other assets
            // remain usable.
            Assert.Contains("lacks 'lost.json'", Assert.Single(test.Problems));

            Bundle bundle = fetch.Bundle!;
            Assert.False(bundle.IsScene);
            // Sorted by path, not in the order of the index, and without the lost one.
            Assert.Equal(["Data/Anvil.json", "Data/Badger.json", "Data/Notes.txt"], bundle.Paths);
            Assert.Equal(["a", "b"], bundle.LoadAll<GunRecord>().Select(g => g.Label));
            // The extension may be left out, but an asset of another type is not returned.
            Assert.Equal("hello", bundle.Load<TextFile>("Data/Notes")!.Text);
            Assert.Null(bundle.Load<TextFile>("Data/Badger"));

            AssetLoad load = bundle.LoadAsync("Data/Badger.json", typeof(GunRecord));
            // Even from a loaded bundle the asset arrives only with a later frame.
            Assert.Null(load.Asset);
            test.Run();
            var badger = (GunRecord)load.Asset!;
            Assert.Same(model.Load<Template>("Gun/Model"), badger.Model);

            // Without endObjects the model outlives its bundle; with it, below, the badger ends
            // too and tests as false.
            model.Unload(endObjects: false);
            Assert.True(badger.Model);
            bundle.Unload(endObjects: true);
            Assert.False(badger);
            Assert.Null(bundle.Load<TextFile>("Data/Notes"));
        }
    }

    [Fact]
    public void Missing_and_damaged_bundles_tell_what_is_wrong()
    {
        using var folder = new TestFolder();
        using var test = new TestPeer();
        using (test.Peer.Enter())
        {
            // Plain text, a zip without its last 40 bytes and a file of no bytes all count as bad
            // data, while a path that does not exist counts as a failed connection.
            Assert.Equal(FetchResult.Data, Fetch(test, folder.Write("junk", "not a zip")).Result);
            Assert.Equal(FetchResult.Data, Fetch(test, folder.Write("cut", Guns[..^40])).Result);
            Assert.Equal(FetchResult.Data, Fetch(test, folder.Write("no index", Zip("").AsSpan(0, 0).ToArray())).Result);
            BundleFetch none = Fetch(test, Path.Combine(folder.Path, "none"));
            Assert.Equal(FetchResult.Connection, none.Result);
            Assert.Null(none.Bundle);
            Assert.NotEqual("", none.Error);
        }
    }

    [Fact]
    public void What_came_over_the_net_is_stored_by_version_and_used_again()
    {
        using var folder = new TestFolder();
        using var server = new TestServer();
        server.Files["/guns"] = Guns;
        using var test = new TestPeer(writable: folder.Path);
        using (test.Peer.Enter())
        {
            Assert.Equal(FetchResult.Ok, Fetch(test, server.Url + "guns", cache: true).Result);
            Assert.True(Bundles.Cached("guns", "1"));
            Assert.False(Bundles.Cached("guns", "2"));
            // With nothing left on the server, the next fetch can only succeed from the store.
            server.Files.Clear();
            Assert.Equal(FetchResult.Ok, Fetch(test, server.Url + "guns", cache: true).Result);
            Assert.Equal(FetchResult.Protocol, Fetch(test, server.Url + "guns").Result);
            // The first and the third fetch asked the server; the second did not.
            Assert.Equal(2, server.Requests.Count);

            // Keeping version 1 leaves the folder in place; keeping none removes the folder as
            // well.
            Bundles.Clear("guns", keep: "1");
            Assert.Equal(["guns"], Bundles.Folders());
            Bundles.Clear("guns", keep: null);
            Assert.False(Bundles.Cached("guns", "1"));
            Assert.Empty(Bundles.Folders());

            // The name ".." must not lead out of the store: the file beside it is neither taken
            // for a bundle nor deleted.
            folder.Write("prefs.json", "{}");
            Assert.False(Bundles.Cached("..", "prefs.json"));
            Bundles.Clear("..", keep: null);
            Assert.True(File.Exists(Path.Combine(folder.Path, "prefs.json")));
        }
    }

    [Fact]
    public void The_manifest_lists_versions_and_needs()
    {
        using var folder = new TestFolder();
        folder.Write("Resources/Manifest.asset", """{"Bundles":[{"Name":"b","Needs":["a","c"],"Version":"12ab"},{"Name":"a"}]}""");
        using var test = new TestPeer(folder.Path);
        using (test.Peer.Enter())
        {
            BundleManifest manifest = Resources.Load<BundleManifest>("Manifest")!;
            Assert.Equal(["b", "a"], manifest.Names);
            Assert.Equal(["a", "c"], manifest.Needs("b"));
            // An unknown bundle gives an empty version and no needs, so callers need no check for
            // null.
            Assert.Equal(("12ab", ""), (manifest.Version("b"), manifest.Version("none")));
            Assert.Empty(manifest.Needs("none"));
        }
    }
}
