namespace Velmora.Game.VuvoVivovaRIR;

public static class TembricIdConstants
{
    public const string TEMBRIC_ID_VERSION = "1.4.1";

    /// <summary>Registered accounts saved in full carry this number; others are asked for anew.</summary>
    public const int CACHE_VERSION = 2;

    public const int ERROR_INVALID_INPUT = 1;
    public const int ERROR_REQUEST_EXPIRED = 2;
    public const int ERROR_CODE_NOT_VALID = 3;
    public const int ERROR_CODE_EXPIRED = 4;
    public const int ERROR_APP_ID_NOT_VALID = 5;
    public const int ERROR_FACEBOOK_TOKEN_IS_NOT_VALID = 6;
    public const int ERROR_INVALID_OR_EXPIRED_TOKEN = 7;
    public const int ERROR_ANOTHER_SERVICE_ACCOUNT_LINKED = 8;
    public const int ERROR_SERVICE_ACCOUNT_ALREADY_LINKED_TO_ANOTHER_USER = 9;
    public const int ERROR_APPLE_TOKEN_IS_NOT_VALID = 10;
    public const int ERROR_GOOGLE_TOKEN_IS_NOT_VALID = 20;

    public const string SERVICE_TYPE_FACEBOOK = "facebook";
    public const string SERVICE_TYPE_APPLE_ID = "appleid";
    public const string SERVICE_TYPE_GOOGLE = "google";
    public const string SERVICE_TYPE_GAME_CENTER = "gamecenter";
    public const string SERVICE_TYPE_GOOGLE_PLAY = "googleplay";

    // Both are the services' own address: it says whether they are the production ones.
    public static string PROD_SERVER_URL => Core.Instance.gs.CurrentEnvironmentType.qsdkURL;

    public static string TEST_SERVER_URL => PROD_SERVER_URL;
}
