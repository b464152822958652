namespace LastCamp.Game.FrameSync;

/// <summary>Something a character made that must change in the same frame on every peer: its owner's commands tell it.</summary>
public interface ISyncObj
{
    /// <summary>The object's number within its owner.</summary>
    int SyncID { get; set; }

    /// <summary>Receives six numbers whose meaning is the object's own.</summary>
    void Sync_Cmd(int type, int value2, int value3, int value4, int value5, int value6);

    /// <summary>It has begun, once, and lies where it is from then on. Until then its owner's device says where that is, and when.</summary>
    bool Works { get; }

    /// <summary>Its owner's body is gone, and may soon be somebody else's.</summary>
    void OwnerLeft();

    /// <summary>Moved to the command's position before <see cref="Sync_Cmd"/>.</summary>
    Node trans { get; }
}
