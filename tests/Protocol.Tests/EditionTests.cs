using System.Globalization;

namespace Kestrel.Tidewood.Protocol.Tests;

public class EditionTests
{
    [Fact]
    public void Computers_in_different_languages_have_the_same()
    {
        CultureInfo.CurrentCulture = new("en-GB");
        var edition = Edition.Of("content");
        CultureInfo.CurrentCulture = new("cs-CZ"); // Its alphabet has the letter Ch, after H.
        Assert.Equal(edition, Edition.Of("content"));
    }
}
