/*
 * Supplies start settings for analytics and messaging channels, as defaults that hold until the
 * configuration names the key; a field's name is its key, so renaming one drops the configured
 * value.
 */
namespace Starlume;

public sealed partial class GameConfigFirebase
{
    public int analyticOption;
    public bool ENABLE_APPFLYER = true; // install-attribution channel on
    public bool ENABLE_CLEVERTAP;
    public string CLEVERTAP_ID = "";
    public string CLEVERTAP_TOKEN = "";
    public string CLEVERTAP_REGION = "sg1";
    public int CLEVERTAP_DEBUG_LEVEL;
    public bool ENABLE_LOG_ANALYTICS;
    public string BACKEND_CLIENT_KEY = "";
    public string onesignal_app_id = "";
    public string firebaseName = "";
    public string APPSFLYER_DEV_KEY = "";
    public string APPSFLYER_DEV_KEY_IOS = "";
    public string APPSFLYER_APP_ID = "";
    public bool isActiveConditionIOS = true;
}
