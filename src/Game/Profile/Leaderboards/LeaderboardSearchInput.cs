/*
 * Turns typed text into a list of matching names, and a chosen name into a move of the board. Each
 * change of the text starts a background request and swaps the board for the container with the
 * suggestions. When the answer comes, the list is refilled, unless a later request has been
 * answered before. Pressing a cell, or Enter for the first name, clears the text and has the board
 * look the name up. The owner has to place SearchResultContainer itself.
 */
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Platform;
using Kestrel.Tidewood.Engine.Text;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Scrolling;
using Kestrel.Tidewood.Engine.Ui.Typing;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Progression.Names;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Profile.Leaderboards;

/// <summary>Suggests names as the player types, and moves a board to the chosen one.</summary>
sealed class LeaderboardSearchInput : TextField
{
    const int MaxLength = 32;

    readonly LeaderboardType type;
    readonly LeaderboardEntryScrollerController board;
    readonly RecyclingList<string> suggestions;
    readonly Localizer nothingFound = new("leaderboard.notFound") { Style = TextStyles.Soft, Active = false };
    Task suggesting = Task.CompletedTask;
    /// <summary>
    /// The number of the last request, and of the newest one whose answer was shown.
    /// </summary>
    int searchResultId, lastReceivedSearchResultId;
    bool isSearchInProgress;

    public LeaderboardSearchInput(LeaderboardType type, LeaderboardEntryScrollerController board)
    {
        (this.type, this.board) = (type, board);
        Limit = MaxLength;
        Hint = new Localizer(type == LeaderboardType.Guild ? "leaderboard.searchGuild" : "leaderboard.searchPlayer");
        Tools = [new ClearInputButton()];
        Changed = OnTextChanged;
        SubmittedAsync = async _ =>
        {
            await suggesting; // Enter may come before the names that go with the last letter.
            // The field may be gone after the wait. The ! is there because suggestions is assigned
            // only further down, after this lambda is made.
            if (!IsDestroyed && suggestions!.Items is [var first, ..]) OnSearchResultClicked(first);
        };

        var cell = new CellTemplate<string>(() => new LeaderboardSearchResultCellView(OnSearchResultClicked));
        suggestions = new() { Template = _ => cell, Padding = 15, Spacing = 9 };
        SearchResultContainer = new Panel
        {
            Style = Plates.Tray with { Colors = Palette.Groove }, Active = false,
            Children = [suggestions, nothingFound],
        };
    }

    /// <summary>Belongs on top of the board, which it keeps the pointer from while there is a text.</summary>
    public UiNode SearchResultContainer { get; }

    void OnTextChanged(string text)
    {
        InBackground(() => suggesting = UpdateSuggestionsAsync(text));
        SearchResultContainer.Active = text != "";
        board.Opacity = text == "" ? 1 : 0; // Its pinned row reaches beyond the container.
    }

    async Task UpdateSuggestionsAsync(string text)
    {
        var number = ++searchResultId;
        // What is typed for a player is turned into the form that the search takes; a guild's name
        // goes out as typed.
        var name = type == LeaderboardType.Guild ? text : PlayerNames.FromText(text, Get<ILocalizationService>());
        var names = await new LeaderboardSearchRequestHandler(Stage.Tools, type)
            .GetSearchResultsAsync(name, LeaderboardRegions.GetLeaderboardRegion(Get<ISaveService>()));
        // Answers may overtake each other. If 2 arrives before 1, then 1 is dropped, whereas 3
        // still replaces 2 when it comes.
        if (number < lastReceivedSearchResultId || IsDestroyed) return;
        lastReceivedSearchResultId = number;
        suggestions.Items = names;
        suggestions.Scroll = 0;
        nothingFound.Active = names is [] && text != "";
    }

    void OnSearchResultClicked(string name)
    {
        InBackground(() => StartSearchAsync(name));
        Text = "";
    }

    async Task StartSearchAsync(string name)
    {
        // A name chosen during another move of the board is ignored. Disposal clears the flag even
        // if the move throws.
        if (isSearchInProgress) return;
        isSearchInProgress = true;
        using var _ = new DisposeAction(() => isSearchInProgress = false);
        await board.FocusLeaderboardAsync(name);
    }
}

sealed class LeaderboardSearchResultCellView : ListCell<string>
{
    readonly Localizer name = new() { Style = TextStyles.Heading with { Align = TextAlign.Left }, MaxLines = 1 };

    public LeaderboardSearchResultCellView(Action<string> onClick)
    {
        Height = 78;
        var plate = new Panel
        {
            Style = Plates.Card with { Radius = 27, Shadow = 3 }, Padding = new(24, 0), BlocksPointer = false,
            Children = [new Row { Spacing = 18, Children = [new IconView("search", 45), name] }],
        };
        // Item is read at the press, since a recycled cell is filled with other names later on.
        // The name is handed on as held, not as shown.
        Add(new PressArea { Action = () => onClick(Item), Children = [plate] });
    }

    protected override void Fill(string item) => name.Shows = PlayerNames.ToText(item);
}
