/*
 * Fills the news tab with cards made from the server's news page. Each time the tab is enabled,
 * LoadAsync shows the loading text, tries the page up to three times and ends with either the
 * cards or the fallback, which offers the page in the browser. The three are children of this
 * panel, and Show keeps just one active. Hiding the tab cancels the token that LoadAsync watches.
 */
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Engine.Text;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Scrolling;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.Network.Environments;
using Kestrel.Tidewood.Game.Ui.Buttons;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Inbox.News;

/// <summary>The server's news page in the player's language, loaded whenever its tab is shown.</summary>
sealed class InboxNewsContent : Panel
{
    /// <summary>
    /// Counts the first load too, so a failing page costs three requests and two pauses, one second
    /// of waiting in all besides the requests.
    /// </summary>
    const int MaxAmountOfLoads = 3;
    const float SecondsBetweenLoads = .5f;

    readonly ScrollArea page = new() { Padding = 18 };
    readonly Localizer loading = new("news.loading") { Style = TextStyles.Soft, Align = Align.Center };
    readonly Column fallback;

    public InboxNewsContent()
    {
        Style = Plates.Tray;
        fallback = new()
        {
            Align = Align.Center, Spacing = 24,
            Children =
            [
                new IconView("cloud", 150),
                new Localizer("news.unavailable"),
                new LinkButton(() => Address) { Label = new Localizer("news.browser"), AlignX = Align.Center },
            ],
        };
        Children = [page, loading, fallback];
    }

    /// <summary>
    /// Built anew at each use, so it follows the current language. The localized text is resolved
    /// against the gateway by the usual rules for relative addresses.
    /// </summary>
    string Address => new Uri(
        Get<IServerEnvironmentService>().Gateway, Get<ILocalizationService>().Text("news.address")).AbsoluteUri;

    protected override void OnEnabled() => InBackground(() => LoadAsync(UntilDisabled));

    async Task LoadAsync(CancellationToken untilHidden)
    {
        page.Content = null;
        Show(loading);
        for (var load = 1; load <= MaxAmountOfLoads; load++)
        {
            if (load > 1) await Stage.Loop.Delay(SecondsBetweenLoads, untilHidden);
            var answer = await Get<RestClient>().GetAsync(Address);
            // GetAsync isn't given the token, so an answer can come after the tab was hidden.
            // Without this check, the old load would go on to change what a newly shown tab
            // displays.
            untilHidden.ThrowIfCancellationRequested();
            // The pattern asks for at least one article. A page that arrives without any counts as
            // a failed load and is tried again.
            if (answer.IsSuccess && NewsArticle.Parse(answer.Text) is [_, ..] articles)
            {
                page.Content = new Column { Spacing = 18, Children = [.. articles.Select(CardOf)] };
                Show(page);
                return;
            }

            Log.Error<InboxNewsContent>(answer.IsSuccess
                ? "Load process failed"
                : $"Page load failed for url {Address} with native error code {answer}");
        }

        Show(fallback);
    }

    void Show(UiNode shown)
    {
        foreach (var child in Children) child.Active = child == shown;
    }

    static Panel CardOf(NewsArticle article)
    {
        var picture = new Panel
        {
            Style = Plates.Stage, Width = 210, Height = 165, AlignY = Align.Start,
            Children = [new IconView(article.Icon, 126)],
        };
        // The left margin of 237 keeps the texts clear of the picture: its width of 210 and a gap
        // of 27.
        var texts = new Column
        {
            Spacing = 9, TextStyle = TextStyles.Body with { Align = TextAlign.Left }, Margin = new(237, 0, 0, 0),
            Children =
            [
                new Label { Text = article.Heading, Style = TextStyles.Heading with { Align = TextAlign.Left } },
                .. article.Paragraphs.Select(paragraph => new Label { Text = paragraph }),
                .. article.Links.Select(link =>
                    new LinkButton(() => link.Address) { Label = link.Text, AlignX = Align.Start }),
            ],
        };
        picture.AlignX = Align.Start;
        return new() { Style = Plates.Card, Padding = 21, Children = [picture, texts] };
    }

    sealed class LinkButton : OpenUrlButton
    {
        /// <summary>
        /// A function and not a string, so that the fallback's button gets the address of the
        /// language in use when it is asked.
        /// </summary>
        readonly Func<string> address;

        public LinkButton(Func<string> address)
        {
            this.address = address;
            Icon = "globe";
        }

        /// <summary>For the page itself. The links in it are https.</summary>
        protected override bool MayOpenOwnServer => true;

        protected override string Address => address();
    }
}
