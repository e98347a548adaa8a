/*
 * Turns the news page into plain articles with regular expressions instead of an HTML parser.
 * Parse cuts the page into articles and searches each one's markup for heading, icon, paragraphs
 * and links; a page without articles gives an empty list.
 */
using System.Net;
using System.Text.RegularExpressions;

namespace Kestrel.Tidewood.Game.Inbox.News;

/// <summary>An article of the news page, as far as the game draws it. All other markup is dropped.</summary>
/// <param name="Icon">One of the game's icons, from the article's data-icon.</param>
sealed partial record NewsArticle(
    string Heading, string Icon, IReadOnlyList<string> Paragraphs, IReadOnlyList<(string Text, string Address)> Links)
{
    /// <summary>
    /// Singleline lets an element run over several lines. NonBacktracking keeps the matching time
    /// linear in the page's length.
    /// </summary>
    const RegexOptions Options = RegexOptions.Singleline | RegexOptions.NonBacktracking;

    /// <summary>
    /// A missing heading gives an empty text, and a missing icon gives the megaphone.
    /// </summary>
    public static IReadOnlyList<NewsArticle> Parse(string page) =>
    [
        .. from article in ArticlePattern().Matches(page)
        let markup = article.Value
        select new NewsArticle(
            TextOf(HeadingPattern().Match(markup)),
            IconPattern().Match(markup) is { Success: true } icon ? icon.Groups[1].Value : "megaphone",
            [.. ParagraphPattern().Matches(markup).Select(TextOf)],
            [.. LinkPattern().Matches(markup).Select(link => (TextOf(link), AddressOf(link))).Where(IsSafe)]),
    ];

    /// <summary>
    /// Links that are relative or not https are dropped, text and all.
    /// </summary>
    static bool IsSafe((string Text, string Address) link) =>
        Uri.TryCreate(link.Address, UriKind.Absolute, out var address) && address.Scheme == Uri.UriSchemeHttps;

    static string AddressOf(Match link) => WebUtility.HtmlDecode(link.Groups[1].Value);

    /// <summary>
    /// Tags go before decoding, so that an escaped angle bracket stays as text and isn't taken for
    /// a tag.
    /// </summary>
    static string TextOf(Match element) =>
        WebUtility.HtmlDecode(SpacePattern().Replace(TagPattern().Replace(element.Value, ""), " ")).Trim();

    [GeneratedRegex("<article>.*?</article>", Options)]
    private static partial Regex ArticlePattern();

    [GeneratedRegex("<h2[ >].*?</h2>", Options)]
    private static partial Regex HeadingPattern();

    [GeneratedRegex("data-icon=\"([a-z-]+)\"", Options)]
    private static partial Regex IconPattern();

    /// <summary>
    /// Matches only a bare opening tag: a paragraph with attributes is left out.
    /// </summary>
    [GeneratedRegex("<p>.*?</p>", Options)]
    private static partial Regex ParagraphPattern();

    [GeneratedRegex("<a href=\"([^\"]*)\">.*?</a>", Options)]
    private static partial Regex LinkPattern();

    [GeneratedRegex("<[^>]*>", Options)]
    private static partial Regex TagPattern();

    [GeneratedRegex(@"\s+")]
    private static partial Regex SpacePattern();
}
