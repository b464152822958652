namespace LastCamp.Game.Ui;

/// <summary>A question with two answers for the time before the scripts run.</summary>
public sealed class BuiltinDialog : Component
{
    public LocalizedText? textTitle, textMessage, textOK, textCancel;
    public Button? buttonOK, buttonCancel;

    public Action? onOK, onCancel;

    /// <summary>False when the dialog can't be shown, so that nobody waits for an answer.</summary>
    public static bool Show(string title, string message, string ok, string cancel, Action? onBtnOK, Action? onBtnCancel)
    {
        if (Boost.CreateInUI("View/DialogView", "content")?.GetBelow<BuiltinDialog>() is not { } dialog)
        {
            DebugLog.LogError("View/DialogView is missing:", title, message);
            return false;
        }
        dialog.textTitle?.Value = title;
        dialog.textMessage?.WriteCut(message);
        dialog.textOK?.Value = ok;
        dialog.textCancel?.Value = cancel;
        (dialog.onOK, dialog.onCancel) = (onBtnOK, onBtnCancel);
        return true;
    }

    // The dialog ends first, so that the answer may open another one.
    public void OnButtonOKClick()
    {
        Node.Destroy();
        onOK?.Invoke();
    }

    public void OnButtonCancelClick()
    {
        Node.Destroy();
        onCancel?.Invoke();
    }

    protected override void OnCreate()
    {
        buttonOK?.Clicked.Add(OnButtonOKClick);
        buttonCancel?.Clicked.Add(OnButtonCancelClick);
    }

    protected override void Tick()
    {
        if (Input.Pressed(Key.Escape))
            OnButtonCancelClick();
    }
}
