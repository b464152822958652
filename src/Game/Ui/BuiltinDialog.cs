namespace LastCamp.Game.Ui;

/// <summary>A question with two answers for the time before the scripts run.</summary>
public sealed class BuiltinDialog : Component
{
    public LocalizedText? textTitle, textMessage, textOK, textCancel;
    public Button? buttonOK, buttonCancel;

    public Action? onOK, onCancel;

    public static void Show(string title, string message, string ok, string cancel, Action? onBtnOK, Action? onBtnCancel)
    {
        Node? parent = Node.Find("UIRoot")?.Child("content");
        if (Resources.Load<Template>("View/DialogView")?.Copy(parent).GetBelow<BuiltinDialog>() is not { } dialog)
        {
            DebugLog.LogError("View/DialogView is missing:", title, message);
            return;
        }
        Write(dialog.textTitle, title);
        Write(dialog.textMessage, message);
        Write(dialog.textOK, ok);
        Write(dialog.textCancel, cancel);
        (dialog.onOK, dialog.onCancel) = (onBtnOK, onBtnCancel);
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

    static void Write(Text? widget, string text)
    {
        if (widget)
            widget.Value = text;
    }
}
