namespace LastCamp.Engine;

/// <summary>What is packaged with the program and can be had at once.</summary>
public static class Resources
{
    /// <summary>Loads an asset by its path without extension, or gives null.</summary>
    public static T? Load<T>(string path) where T : Asset => null;

    /// <summary>Ends assets that no node and no bundle holds.</summary>
    public static AsyncOp Sweep()
    {
        var op = new AsyncOp();
        op.FinishSoon();
        return op;
    }
}
