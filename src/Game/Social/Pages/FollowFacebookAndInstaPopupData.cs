namespace Velmora.Game;

/// <summary>Addresses of the pages; empty for one that is not offered.</summary>
public sealed record FollowFacebookAndInstaPopupData(string fb_url, string insta_url) : IPopupData;
