using System.Security.Cryptography;
using System.Text;
using LastCamp.Game.Tests.GameData;
using LastCamp.Game.Ui;

namespace LastCamp.Game.Tests.Platform;

/// <summary>Accounts, messages, voices, QR codes and web pages, as scripts hear of them.</summary>
public sealed class ServiceTests : IDisposable
{
    readonly TestPeer test = Tables.FromScripts(static lua => Assert.True(lua.Run("""
        heard = {}
        EventManager = { dispatchEvent = function(...)
            local parts = {}
            for i = 1, select("#", ...) do parts[i] = tostring((select(i, ...))) end
            heard[#heard + 1] = table.concat(parts, " ")
        end }
        """, "test")));

    public ServiceTests()
    {
        using Peer.Scope _ = test.Peer.Enter();
        EventCenter.initLuaTable();
    }

    public void Dispose() => test.Dispose();

    string[] Heard()
    {
        LuaState lua = test.Peer.Find<LuaState>()!;
        Assert.True(lua.Run("all = table.concat(heard, '\\n') heard = {}", "test"));
        return (lua["all"].Text ?? "").Split('\n', StringSplitOptions.RemoveEmptyEntries);
    }

    [Theory]
    [InlineData("a=b", "a b Pc")]
    [InlineData("a=b=c=d", "a b c")]
    [InlineData("a", "a  Pc")]
    public void A_login_is_told_with_its_fields_and_the_device(string answer, string fields)
    {
        using Peer.Scope _ = test.Peer.Enter();
        new Node("Shell").Add<XoSdkListener>().onLoginResult(answer);
        string told = Assert.Single(Heard());
        Assert.StartsWith($"ON_LOGIN_CALLBACK {fields} {DeviceKey.Id}", told);

        XoSdkManager.Instance.Login((int)GameEnum.LoginType.VISIT_LOGIN);
        Assert.StartsWith($"ON_LOGIN_CALLBACK {DeviceKey.Id} ", Assert.Single(Heard()));
    }

    [Fact]
    public void A_spoken_message_arrives_unless_it_was_cancelled()
    {
        using Peer.Scope _ = test.Peer.Enter();
        IMSDKManager messages = IMSDKManager.Instance;
        messages.SendAudioMessage();
        messages.StopAudioMessage();
        Assert.Empty(Heard());

        messages.IMLogin();
        messages.SendAudioMessage();
        messages.CancleAudioMessage();
        messages.StopAudioMessage();
        ulong id = messages.SendAudioMessage();
        messages.StopAudioMessage();
        Assert.Equal([$"ON_REVICE_AUDIO_MESSAGE {id}"], Heard());
        Assert.Same(messages, IMSDKManager.Instance);
    }

    /// <summary>What is done in turn, what the scripts hear of it, and how loud the game is then.</summary>
    [Fact]
    public void Voices_follow_the_service_and_the_game_gives_way_while_the_microphone_is_open()
    {
        using Peer.Scope _ = test.Peer.Enter();
        VoiceChatManager voices = new Node("Voices").Add<VoiceChatManager>();
        (string Name, Action Do, string[] Heard, float Factor)[] steps =
        [
            ("join too early", () => voices.JoinChannel("me", "camp"), [], 1),
            ("start", voices.Init, [], 1),
            ("join", () => voices.JoinChannel("me", "camp"), [], 1),
            ("somebody speaks", () => voices.OnEvent("20,0,camp,you"), ["ON_TALK_USER_VOICE_CHANGE you true"], 1),
            ("and goes on", () => voices.OnEvent("20,0,camp,you"), [], 1),
            ("open the microphone", () => voices.SetMicrophoneMute(false), ["ON_TALK_MICROPHONE_MUTE false"], 1),
            ("speak", () => voices.OnEvent("29,0,camp,"), ["ON_TALK_USER_VOICE_CHANGE me true"], 0.2f),
            ("shut it", () => voices.SetMicrophoneMute(true), ["ON_TALK_MICROPHONE_MUTE true"], 1),
            ("nonsense", () => voices.OnEvent("20,you"), [], 1),
            ("another channel", () => voices.OnMemberChange("""{"ChannelId":"other","MemberChanges":[{"UserId":"he","IsJoin":true}]}"""), [], 1),
            ("only friends", () => voices.SetUseWhiteListForSpeaker(true), ["ON_TALK_SPEAKER_USE_WHITE_LIST_CHANGED true"], 1),
        ];
        Assert.All(steps, step =>
        {
            step.Do();
            Assert.Equal((step.Name, string.Join('|', step.Heard), step.Factor), (step.Name, string.Join('|', Heard()), SoundManager.VolumeFactor));
        });
        Assert.True(voices.IsInAnyChannel() && voices.IsUserVoiceFiltered("you") && !voices.IsUserVoiceMute("nobody"));
        Assert.Null(voices.GetUserTalkInfo("he", addWhenMissing: false));
        voices.LeaveAllChannel();
        Assert.Equal((null, false), (voices.ChannelID, voices.IsInSingleChannel));
    }

    [Fact]
    public void In_a_camp_the_microphone_is_open_only_while_the_player_wants_it_and_is_there()
    {
        using Peer.Scope _ = test.Peer.Enter();
        var intercom = new FakeIntercom();
        test.Peer.Set<IIntercom>(intercom);
        VoiceChatManager voices = new Node("Voices").Add<VoiceChatManager>();
        voices.Init();
        voices.SetMicrophoneMute(false);
        voices.JoinChannel("7", "camp");
        Assert.Equal((false, false), (intercom.IsOpen, voices.IsInAnyChannel()));

        voices.SetMicrophoneMute(true);
        string secret = new('A', 2 * SpeechSeal.SecretSize);
        voices.SetRTCServerRegion("[::1]:9800", secret);
        voices.JoinChannel("7", "camp");
        Assert.Equal((("[::1]", 9800, secret), false), (intercom.Camp!.Value, intercom.IsOpen));
        voices.SetMicrophoneMute(false);
        Assert.True(intercom.IsOpen);

        voices.AddUserToWhiteList("8");
        Assert.Null(intercom.Hearers);
        voices.SetUseWhiteListForMic(true);
        Assert.Equal([8UL], intercom.Hearers!);
        voices.RemoveUserFromWhiteList("8");
        Assert.Empty(intercom.Hearers!);

        voices.SetUserVolume("9", 50);
        Assert.Equal(0.25f, intercom.Volumes[9]);
        voices.SetUserVoiceMute("9", true);
        Assert.Equal(0, intercom.Volumes[9]);

        Heard();
        intercom.Speaking.Add(9);
        test.Run();
        test.Run();
        Assert.Equal(["ON_TALK_USER_VOICE_CHANGE 9 true"], Heard());
        intercom.Speaking.Clear();
        test.Run();
        Assert.Equal(["ON_TALK_USER_VOICE_CHANGE 9 false"], Heard());

        voices.LeaveAllChannel();
        Assert.Equal((false, null), (intercom.IsOpen, intercom.Camp));
    }

    [Theory]
    [InlineData("192.168.0.12:8720")]
    [InlineData("Лагерь — 野营, ein Zelt für zwölf!")]
    public void A_code_that_is_shown_can_be_read_from_a_picture(string text)
    {
        using Peer.Scope _ = test.Peer.Enter();
        QrCodeGenerator shown = new Node("Code").Add<QrCodeGenerator>();
        shown.SetContent(text);
        Assert.EndsWith("img is Null !!", test.Problems.Single().Split("  ")[^1].Split(" - ")[0]);
        RawImage image = shown.Node.Add<RawImage>();
        shown.SetContent(text);

        Directory.CreateDirectory(Path.Combine(Paths.Writable, "Camera"));
        File.WriteAllBytes(Path.Combine(Paths.Writable, "Camera", "code.png"), image.Picture!.Png());
        Node camera = new("Camera");
        camera.Add<RawImage>();
        camera.Add<QrCodeScan>();
        test.Run(13);
        Assert.Equal([$"ON_QRCODE_SCAN_SUCCESS {text}"], Heard());
        camera.Active = false;
        test.Run(20);
        Assert.Empty(Heard());
    }

    [Fact]
    public void A_page_is_loaded_only_from_hosts_that_scripts_may_use()
    {
        using Peer.Scope _ = test.Peer.Enter();
        string secret = Path.Combine(Paths.Writable, "secret.txt");
        File.WriteAllText(secret, "secret");
        Text text = new Node("News").Add<Text>();
        LuaWebContent page = text.Node.Add<LuaWebContent>();
        foreach (string url in (string[])["", "nonsense", secret, "file://" + secret, "http://127.0.0.1/"])
        {
            bool failed = false;
            page.LoadText(url, () => failed = true);
            test.Run(3);
            Assert.Equal((url, true, ""), (url, failed, text.Value));
        }
    }

    [Fact]
    public void A_script_from_an_address_runs_only_when_the_project_has_signed_it()
    {
        using Peer.Scope _ = test.Peer.Enter();
        using var key = ECDsa.Create(ECCurve.NamedCurves.nistP256);
        GameSettings.Instance.contentKey = key.ExportSubjectPublicKeyInfoPem();
        string script = Path.Combine(Paths.Writable, "trial.lua");
        TestRemoteLua window = new Node("Window").Add<TestRemoteLua>();
        window.address = window.Node.Add<InputField>();
        window.luaScriptPath = script;
        foreach (string signed in (string[])["runs = 'something else'", "runs = 'yes'"])
        {
            File.WriteAllText(script, "runs = 'yes'");
            File.WriteAllBytes(script + ".sig", ContentSignature.Sign(Encoding.UTF8.GetBytes(signed), key.ExportPkcs8PrivateKeyPem()));
            window.Execute();
            test.RunUntil(() => test.Problems.Count > 0 || !test.Peer.Find<LuaState>()!["runs"].IsNil);
            Assert.Equal(signed.Contains("yes") ? "yes" : null, test.Peer.Find<LuaState>()!["runs"].Text);
            test.Problems.Clear();
        }
    }

    [Fact]
    public void What_ended_the_program_is_written_down()
    {
        using Peer.Scope _ = test.Peer.Enter();
        SDKManager services = new Node("Services").Add<SDKManager>();
        services.BeforeBoost();
        services.OnLogin("Marlo");
        string report = File.ReadAllText(test.Peer.Get<CrashReporter>().Write(new InvalidOperationException("the tent fell"))!);
        Assert.Contains("Player: Marlo", report);
        Assert.Contains("the tent fell", report);
    }
}
