namespace LastCamp.Game.Platform;

/// <summary>Hears what the shell answers about accounts, by the names that it calls.</summary>
public sealed class XoSdkListener : Component
{
    /// <summary>Takes up to three fields, separated by "=", and tells everybody who the player is.</summary>
    public void onLoginResult(string? text)
    {
        if (text is null)
            return;
        string[] fields = text.Split('=');
        EventCenter.sendForNativeLua(SystemEvent.ON_LOGIN_CALLBACK, fields[0], fields.ElementAtOrDefault(1) ?? "", fields.ElementAtOrDefault(2) ?? "Pc",
            DeviceKey.Id, XoSdkManager.IP(XoSdkManager.address.IPv4) ?? "");
        DebugLog.Log("Logged in to the account service");
    }

    public void initCallBack() => DebugLog.Log("The account service is ready");
    public void logoutCallBack(string message) => DebugLog.Log("Logged out of the account service", message);
    public void onBindEmailResult() => DebugLog.Log("The account is bound");
    public void onResetPasswordResult() => DebugLog.Log("The password is changed");
    public void onQueryAccountListResult() => DebugLog.Log("The bound accounts have arrived");
    public void PayCallBack() => DebugLog.Log("The payment has ended");
}
