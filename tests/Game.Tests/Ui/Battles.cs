using LastCamp.Game.Ui;

namespace LastCamp.Game.Tests.Ui;

/// <summary>Takes a person at the game into battles, and decides their fights for him.</summary>
static class Battles
{
    public const int Royale = 10001, Elimination = 10003, Brawl = 10004, Ring = 10005, Training = 20001;

    const int Kestrel = 201101000, LongestBattleSeconds = 900;

    public static Player Own => ObjManager.Instance.GetCharacterByPvpId(GameSceneManager.Instance!.MypvpId)!;
    public static Player Watched => CameraManager.Instance!.target!;

    public static Player[] Rivals =>
        [.. ObjManager.Instance.GetCharOnList().Where(p => p.charData.camp != GameSceneManager.Instance!.MyCamp && !p.IsDeadState())];

    static BattleRound? Round => (BattleManager.Instance!.BattleScene?.logic as BattleLogicBase)?.CurrentRound;

    /// <summary>A deadly shot, also through the protection of a new life.</summary>
    public static void TakeOut(Player victim, Player by) => Shoot(victim, by, 1000);

    public static void Shoot(Player victim, Player by, int damage)
    {
        victim.charData.beGod = false;
        victim.DoHurt(new HurtInfo { damage = damage, atkerPvpId = by.charData.PvpId, weaponId = Kestrel }, false, 0);
    }

    /// <summary>Knocks somebody down, and does not leave it at that.</summary>
    public static void Finish(Player victim, Player by)
    {
        for (int i = 0; i < 2 && !victim.IsDeadState(); i++)
            TakeOut(victim, by);
    }

    public static void WipeOut(int camp, Player by)
    {
        foreach (Player victim in ObjManager.Instance.GetCharOnList().Where(p => p.charData.camp == camp).ToArray())
            Finish(victim, by);
    }

    /// <summary>The doors of the air ship are open, and it has left the sea behind.</summary>
    public static void WaitForShip(this Sitting game)
    {
        game.PlayUntil(() => HudValues.Read().Royale.Flight.MayJump);
        game.Wait(6);
    }

    public static void JumpOut(this Sitting game)
    {
        game.Press(Key.F);
        game.PlayUntil(() => HudValues.Read().Royale.Flight.Dives);
        game.Wait(1);
    }

    public static void WaitForLanding(this Sitting game)
    {
        game.PlayUntil(() => HudValues.Read().Royale is { Flight.OnGround: true } && Own is { } own && !own.IsDeadState());
        game.Wait(0.5f);
    }

    /// <summary>Nobody can be hurt before he stands on the ground.</summary>
    public static void WaitForAllToLand(this Sitting game)
    {
        game.PlayUntil(() => ObjManager.Instance.GetCharOnList().All(p => p.GetCurStateID() != GameEnum.CharState.Char_AirShip
            && p.charData.currentBaseAction is not (GameEnum.ActionLabel.Parachuting or GameEnum.ActionLabel.ParachutingFollow)));
        game.Wait(0.5f);
    }

    /// <summary>A result lets nobody go on before he can have seen it.</summary>
    public static void ReadResult(this Sitting game) => game.WaitUntil(() => Node.Find("ways")!.Get<CanvasGroup>()!.Interactable);

    /// <summary>From the title or the lobby.</summary>
    public static void GoInto(this Sitting game, int mode, int gun = Kestrel)
    {
        if (Sitting.IsOpen("Login"))
            game.Press(Key.Enter, "Lobby");
        Sitting.RunScript($"Backend.set('mode', {mode}) Backend.set('gun', {gun})");
        game.Press(Key.Enter, "HUD");
    }

    public static void WaitForFight(this Sitting game)
    {
        game.PlayUntil(() => Round?.Status == RoundStatus.Started);
        game.Wait(0.2f);
    }

    /// <summary>Waits by the battle's clock, however slow the machine is.</summary>
    public static void PlayUntil(this Sitting game, Func<bool> happened)
    {
        for (int i = 0; i < LongestBattleSeconds * 5 && Sitting.IsOpen("HUD") && !happened(); i++)
            game.Wait(0.2f);
        game.WaitUntil(happened);
    }

    /// <summary>And goes back to where he was.</summary>
    public static void LookAtSettings(this Sitting game)
    {
        game.Press(Key.Escape, "Pause");
        game.Click("Settings");
        game.WaitFor("Settings");
        game.Press(Key.Escape);
    }

    public static void Leave(this Sitting game)
    {
        game.Press(Key.Escape, "Pause");
        game.Click("Leave");
        game.WaitFor("Dialog");
        game.Click("Leave");
        game.WaitFor("Lobby");
    }
}
