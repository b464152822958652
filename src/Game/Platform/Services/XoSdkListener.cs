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
        DebugLog.Log("XoSDK登录成功");
    }

    public void initCallBack() => DebugLog.Log("XoSDK初始化成功");
    public void logoutCallBack(string message) => DebugLog.Log("XoSDK登出", message);
    public void onBindEmailResult() => DebugLog.Log("XoSDK绑定账号回调");
    public void onResetPasswordResult() => DebugLog.Log("XoSDK修改密码回调");
    public void onQueryAccountListResult() => DebugLog.Log("查询绑定关系回调");
    public void PayCallBack() => DebugLog.Log("支付回调");
}
