namespace LastCamp.Game.Battle;

/// <summary>The part of a running battle that belongs to one role: client, battle server, single play or test.</summary>
public interface IBattleScene
{
    IBattleLogic? logic { get; }
    void Init();
    void Start();
    void Update(float dt);
    void Stop();
    void Destroy();
}
