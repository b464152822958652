namespace LastCamp.Game.Actions.Framework;

/// <summary>Plays a sound, on the player or everywhere; others may hear another one than the player whom the camera follows.</summary>
sealed class AFC_SoundPlay_Cmd : AFC_Base_Cmd
{
    string othersEvent = "";

    public override void onInit() => othersEvent = Text("eventName") + "_3P";

    public override void execute()
    {
        if (!FindNode(out Node? node))
            return;
        bool own = node is null || !Bool("has3pSound") || Player!.isCamTarget();
        int id = Int("soundId");
        if (id != 0)
            SoundManager.PlaySound(id, node, own);
        else
            SoundManager.Play(Text("bankName"), own ? Text("eventName") : othersEvent, node);
    }

    public override void onSwitchCmd()
    {
        if (Bool("isStop") && FindNode(out Node? node))
            SoundManager.Stop(Int("soundId"), node);
    }

    /// <summary>Where the sound is; null for everywhere. False where nothing sounds.</summary>
    bool FindNode(out Node? node)
    {
        bool placed = Bool("is3D");
        node = placed ? Player?.GetAudioGameObj() : null;
        return !GameSettings.IsServerPort && (!placed || node is not null);
    }
}
