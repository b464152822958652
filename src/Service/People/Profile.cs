namespace LastCamp.Service.People;

/// <summary>What is kept of a player. Old files stay readable when fields come or go.</summary>
sealed class Profile
{
    public int Character { get; set; }

    /// <summary>The outfit of each fighter.</summary>
    public Dictionary<int, int> Outfits { get; set; } = [];

    public int Gun { get; set; }

    /// <summary>The attachments of each gun.</summary>
    public Dictionary<int, int[]> Parts { get; set; } = [];

    public int[] Ravlen { get; set; } = [];
    public int[] Emotes { get; set; } = [];

    public int Battles { get; set; }
    public int Wins { get; set; }
    public int Kills { get; set; }

    public HashSet<string> Friends { get; set; } = [];

    /// <summary>Who wants to be a friend.</summary>
    public HashSet<string> Asking { get; set; } = [];

    public long LastSeen { get; set; }
}
