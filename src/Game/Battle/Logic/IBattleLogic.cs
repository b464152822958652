namespace LastCamp.Game.Battle;

/// <summary>The rules of a mode, as the scene role drives them.</summary>
[AutoRegistLua]
public interface IBattleLogic
{
    BattlePhase Phase { get; set; }

    /// <summary>The row of the mode.</summary>
    ExcelData.MatchItem? config { get; }

    /// <summary>The row of the map.</summary>
    ExcelData.MapItem? mapConfig { get; }

    void Init();
    void Start();
    void Update(float dt);
    void Stop();
    void Release();
}
