/*
 * Pins down the JSON, link parsing and signatures exchanged with the web service, by comparing
 * results with fixed texts. Nothing here needs a running game.
 */
using Velmora.Game.QSDK;

namespace Velmora.Game.Tests;

/// <summary>The forms that the web service for users and links fixes.</summary>
public sealed class WebServiceTests
{
    [Fact]
    public void A_user_is_told_by_what_is_set_in_a_fixed_order()
    {
        Assert.Equal("{}", User.CreateDTO().ToJson());
        // A plain User writes its zeros, while one from CreateDTO leaves out what was not set. The
        // id and the referrer are not written in either case.
        Assert.Equal("""{"level":1,"coins":0,"ref_score":0,"gv":0}""", new User { id = "5", level = 1, referrer_id = "3" }.ToJson());
        var user = User.CreateDTO();
        (user.fcm, user.name, user.coins, user.ref_score) = ("t", "A \"b\" Ж", -3, 200);
        // The order is that of the type: fcm was set first and still comes last.
        Assert.Equal("""{"name":"A \"b\" Ж","coins":-3,"ref_score":200,"fcm":"t"}""", user.ToJson());
    }

    /// <summary>
    /// The limit is 24 hours in milliseconds, from createdAt to updatedAt: 86,399,999 is new,
    /// 86,400,000 is not.
    /// </summary>
    [Theory]
    [InlineData(86_399_999, "", true)]
    [InlineData(86_400_000, "", false)]
    [InlineData(0, "7", false)]
    public void A_user_is_new_for_a_day_unless_somebody_has_brought_him(long age, string referrer, bool isNew) =>
        Assert.Equal(isNew, new User { createdAt = 1000, updatedAt = 1000 + age, referrer_id = referrer }.IsNew);

    [Theory]
    [InlineData("https://x.org/smart-share?shl=AB12&x=1", "AB12", "AB12")]
    [InlineData("https://x.org/?shl=A&shl=B", "A", null)]
    [InlineData("https://x.org/?shl=A%20B", "A%20B", "A%20B")]
    [InlineData("https://x.org/?shl=", "", null)]
    [InlineData("https://x.org/?a=b=c&shl=A?shl=B", "A", null)]
    [InlineData("no address?shl=A", "A", null)]
    [InlineData("https://x.org/", null, null)]
    [InlineData("", null, null)]
    public void A_link_is_read_as_data(string link, string? loose, string? strict)
    {
        // The loose reader takes the first of two values and keeps an empty one; the strict one
        // gives nothing for either. Neither decodes %20.
        Assert.Equal(loose, UrlUtils.GetParamsFromURI(link).GetValueOrDefault("shl"));
        Assert.Equal(strict, UrlUtils.ParseQueryString(link)?.GetValueOrDefault("shl"));
    }

    [Fact]
    public void Signatures_are_those_of_the_service()
    {
        // The example of the standard for this kind of signature.
        Assert.Equal("7/zfauXrL6LSdBbV8YTfnCWafHk=", ServerRequester.ComputeHmac("what do ya want for nothing?"u8.ToArray(), "Jefe"u8.ToArray()));
        // The digest is expected as hexadecimal in lower case.
        Assert.Equal("900150983cd24fb0d6963f7d28e17f72", SmartShareManager.Md5Sum("abc"));
    }
}
