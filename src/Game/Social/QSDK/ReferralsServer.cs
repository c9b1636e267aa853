/*
 * Sends referral requests through CoreServer, which logs in first when needed, and keeps the last
 * good list for a minute. A successful removal or taking drops that list, so the next
 * GetReferralList asks the service again.
 */
namespace Velmora.Game.QSDK;

/// <summary>Who has brought whom, at the web service.</summary>
public sealed class ReferralsServer(CoreServer coreServer)
{
    /// <summary>Seconds for which the list of referrals is taken as it was.</summary>
    private const double REFERRALS_LIST_TTL = 60;

    private ServerResponse<User[]>? _cachedReferralList;
    /// <summary>
    /// When the list expires, not when it was stored: an answer at 500 serves until just before
    /// 560, on the RealNow clock.
    /// </summary>
    private double _timeCacheReferralList;

    public void FindUser(string[] ids, Action<ServerResponse<User>>? callback) => coreServer.RequestWithLoginRequired(new { ids }, "user.find", callback);

    /// <summary>The player was brought by somebody.</summary>
    public void AddReferral(string id, Action<ServerResponse<string>>? callback = null) =>
        coreServer.RequestWithLoginRequired(new { id }, "referral.add", callback);

    public void RemoveReferral(string id, Action<ServerResponse<string>>? callback = null) =>
        coreServer.RequestWithLoginRequired(new { id }, "referral.remove", ForgetListThen(callback));

    public void TakeReferral(string id, int score, Action<ServerResponse<string>>? callback = null) =>
        coreServer.RequestWithLoginRequired(new { id, score }, "referral.take", ForgetListThen(callback));

    /// <summary>Those whom the player has brought.</summary>
    public void GetReferralList(Action<ServerResponse<User[]>> callback)
    {
        if (_cachedReferralList is not null && _timeCacheReferralList > Stage.Current.Clock.RealNow)
        {
            callback(_cachedReferralList);
            return;
        }

        coreServer.RequestWithLoginRequired<User[]>(null, "referral.list", response =>
        {
            // A failed answer reaches the caller but is not kept, so the next call asks again.
            if (response.IsStatusOK)
            {
                (_cachedReferralList, _timeCacheReferralList) = (response, Stage.Current.Clock.RealNow + REFERRALS_LIST_TTL);
            }

            callback(response);
        });
    }

    /// <summary>
    /// Wraps the callback so that the list is forgotten before the caller hears of success; a
    /// refresh from inside it then reaches the service. After a failure the list stays.
    /// </summary>
    private Action<ServerResponse<string>> ForgetListThen(Action<ServerResponse<string>>? callback) => response =>
    {
        if (response.IsStatusOK)
        {
            _cachedReferralList = null;
        }

        callback?.Invoke(response);
    };
}
