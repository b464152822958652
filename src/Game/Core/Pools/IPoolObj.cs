/*
 * Pools keep an object's name, owner and state here, and isRecycled lets them ignore a second
 * return of the same object.
 */
namespace LastCamp.Game.Core;

/// <summary>What a pool can hold.</summary>
public interface IPoolObj
{
    int id { get; set; }
    string poolname { get; set; }
    IPool? pool { get; set; }
    bool isRecycleState { get; set; }
    bool isRecycled { get; set; }
    float delayRecycleTime { get; set; }

    void init();
    void onGet();
    void onRecycle();
    void recycleSelf();
    void Release();
}
