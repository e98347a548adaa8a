/*
 * Fills a list with guilds found by the typed name or, with an empty field, with pages of
 * recommended ones. Enabling, the button, submitting the field and a new language all end in
 * SearchAsync. Both kinds of request go through RequestAsync, whose numbering lets an overtaken
 * answer be dropped before it touches the list or the page count. Show then replaces the list's
 * content.
 */
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Text;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Scrolling;
using Kestrel.Tidewood.Engine.Ui.Typing;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Requests;
using Kestrel.Tidewood.Game.Guilds.Ui.Forms;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Protocol;
using static Kestrel.Tidewood.Game.Ui.Localization.LocalizerParams;

namespace Kestrel.Tidewood.Game.Guilds.Ui.Search;

/// <summary>Guilds by name, or without a name the recommended ones, a page at a time.</summary>
sealed class GuildSearchContent : GuildTabContent
{
    const int LongestPattern = 40;

    readonly GuildLanguageSelector language = new() { Width = 360 };
    readonly RecyclingList<GuildSearchParam, GuildSearchItemView> list = new() { Padding = 18, Spacing = 12 };
    readonly Localizer nothingFound = new()
    {
        Style = TextStyles.Soft with { Size = 32 }, Align = Align.Center, Active = false,
    };
    readonly TextField input;
    readonly Button search;
    /// <summary>
    /// Full pages shown in a row. Times the limit it is the next offset: 3 pages of 20 give 60.
    /// </summary>
    int performedRecommendations;

    /// <summary>Only the answer to the latest request is shown.</summary>
    int latestRequest;

    public GuildSearchContent()
    {
        search = new()
        {
            Icon = "search", Label = new Localizer("guildDialog.search"), Colors = Palette.Orange,
            ActionAsync = SearchAsync,
        };
        input = new()
        {
            Grow = 1, Limit = LongestPattern, Hint = new Localizer("guildDialog.search.hint"),
            Tools = [new ClearInputButton()], SubmittedAsync = _ => search.PressAsync(),
        };
        language.SelectedLanguageChanged += OnSelectedLanguageChanged;
        Children =
        [
            new Row { Spacing = 18, Children = [input, language, search] },
            new Panel { Style = Plates.Tray, Grow = 1, Children = [list, nothingFound] },
            new GuildStatusDependantText("guildDialog.search.member", "guildDialog.search.outsider")
            {
                Style = TextStyles.Note with { Align = TextAlign.Center },
            },
        ];
    }

    /// <summary>
    /// The page count outlives disabling, so with an empty field each return brings the next page.
    /// </summary>
    protected override void OnEnabled() => InBackground(SearchAsync);

    /// <summary>The guilds that speak it are on the first page.</summary>
    void OnSelectedLanguageChanged()
    {
        // The count is an offset into the former language's guilds and means nothing for the new
        // one.
        performedRecommendations = 0;
        InBackground(SearchAsync);
    }

    Task SearchAsync() => input.Text == "" ? RecommendGuildsAsync() : RequestAsync(async isLatest =>
    {
        var found = await Get<IGuildService>()
            .SearchForGuildAsync(input.Text, language.GetSelectedLanguage().LanguageId, minJoinLevel: 0);
        if (isLatest()) Show(found, "guildDialog.search.nothing");
    });

    /// <summary>Each run shows the next page. After a short or an empty one, the first comes again.</summary>
    Task RecommendGuildsAsync() => RequestAsync(async isLatest =>
    {
        var guilds = Get<IGuildService>();
        var languageId = language.GetSelectedLanguage().LanguageId;
        var limit = Get<IBalancingDataService>().Current.Guild.SearchLimit;
        // Multiplied as long, so that the check itself can't overflow. Past it, the int product
        // below fits.
        if ((long)limit * performedRecommendations >= int.MaxValue) performedRecommendations = 0;
        var page = await guilds.GetRecommendedGuildsAsync(languageId, limit, limit * performedRecommendations);
        // Taken before the next line may replace the page. With a limit of 20, 20 guilds raise the
        // count, while 7 or none set it to 0.
        var isFull = page.Count >= limit;
        // Past the last page there is nothing, so the first is fetched in the same run instead of
        // telling the player that there are no guilds.
        if (page.Count == 0) page = await guilds.GetRecommendedGuildsAsync(languageId, limit, 0);
        if (!isLatest()) return;
        // Changed only for an answer still wanted: two quick requests read the same count, ask for
        // the same page and move on by one.
        performedRecommendations = isFull ? performedRecommendations + 1 : 0;
        Show(page, "guildDialog.search.none");
    });

    /// <param name="request">Gets the question whether its answer is still wanted.</param>
    Task RequestAsync(Func<Func<bool>, Task> request)
    {
        // Each request keeps its own number. If 4 answers after 5 was started, 4 no longer equals
        // the latest and its result is dropped.
        var number = ++latestRequest;
        return Get<IPlayerRequests>().TryAsync(request(() => number == latestRequest && !IsDestroyed));
    }

    void Show(IReadOnlyList<GuildSearchParam> guilds, string textForNone)
    {
        list.Items = guilds;
        // Without this, new results would open at the place where the old ones were left.
        list.ScrollShare = 0;
        nothingFound.Active = guilds.Count == 0;
        nothingFound.Shows = CreateText(textForNone);
    }
}
