/*
 * Asks the highscore server for pages of a board, for one entry by name and for names that match a
 * search. Both request handlers build only the tail of an address and pass it to their
 * LeaderboardEndpoint, which adds the server and the board, sends the request and turns a failure
 * into null. The handlers then read the JSON: entries become view data for the rows, while search
 * results stay plain names.
 */
using System.Globalization;
using System.Net;
using System.Text.Json;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.Network.Environments;
using Kestrel.Tidewood.Game.Profile.Pictures;

namespace Kestrel.Tidewood.Game.Profile.Leaderboards;

/// <summary>The address of one board on the highscore server. A failed request is logged, and answers null.</summary>
sealed class LeaderboardEndpoint(Toolbox tools, LeaderboardType type)
{
    /// <summary>
    /// The leading &amp; means it has to follow another parameter. An empty value leaves the
    /// parameter out altogether, while ("name", "a b") gives &amp;name=a+b.
    /// </summary>
    public static string Parameter(string name, string value) =>
        value == "" ? "" : $"&{name}={WebUtility.UrlEncode(value)}";

    /// <param name="mayBeAbsent">"Not found" is then an ordinary answer, and isn't logged.</param>
    public async Task<RestAnswer?> GetAsync(FormattableString request, bool mayBeAbsent = false)
    {
        var server = tools.Get<IServerEnvironmentService>().GetCurrentSelectedEnvironment().HighscoreEndpoint;
        var category = type.ToString().ToLowerInvariant();
        // Invariant keeps the culture of the machine out of the numbers. It doesn't escape
        // anything, so text has to be encoded before it is put into the request.
        var url = $"{server}/highscore/{category}/xp{FormattableString.Invariant(request)}";
        var loop = tools.Get<GameLoop>();
        var answer = await tools.Get<RestClient>().GetAsync(url);
        if (answer.IsSuccess) return answer;
        // && binds tighter than ||: while the game quits, no failure is logged; otherwise only a
        // 404 is kept out, and only where the caller allowed it.
        var isExpected = loop.IsQuitting || mayBeAbsent && answer.ErrorStatus == HttpStatusCode.NotFound;
        if (!isExpected) Log.Error<LeaderboardEndpoint>($"{answer.Error} (url: {url})");
        return null;
    }
}

/// <param name="RankingSize">How many entries the whole board has.</param>
sealed record LeaderboardPage(IReadOnlyList<LeaderboardEntryCellViewData> Rows, int RankingSize);

/// <summary>Fetches the rows of a board. Each request answers null if it fails; an empty region is the world.</summary>
sealed class LeaderboardEntryRequestHandler(
    Toolbox tools, LeaderboardType type, IOwnEntryChecker ownEntryChecker,
    string headerMaxRankingSizeName = "highscoreSize")
{
    const int MaxRequestSize = 100;

    readonly LeaderboardEndpoint endpoint = new(tools, type);

    /// <param name="position">The first rank, from 1 on.</param>
    public Task<LeaderboardPage?> GetLeaderboardEntriesAsync(int pageSize, int position, string regionId)
    {
        if (pageSize > MaxRequestSize)
            Log.Warning<LeaderboardEntryRequestHandler>(
                $"Tried to request ranking with pageSize {pageSize} which is above allowed limit {MaxRequestSize}");
        // Too large a size is capped, not refused: 150 from position 1 asks for 100 rows.
        return GetPageAsync($"?pageSize={Math.Min(pageSize, MaxRequestSize)}&position={position}{Region(regionId)}");
    }

    public Task<LeaderboardPage?> GetLeaderboardAroundNameAsync(string name, int pageSize, string regionId) =>
        GetPageAsync($"/sectionByName?name={WebUtility.UrlEncode(name)}&pageSize={pageSize}{Region(regionId)}");

    /// <summary>Also null on the board of any region but the own.</summary>
    public async Task<LeaderboardEntryCellViewData?> GetOwnEntryDataAsync(string name, string regionId)
    {
        var answer = await endpoint.GetAsync(
            $"/positionByName?name={WebUtility.UrlEncode(name)}{Region(regionId)}", mayBeAbsent: true);
        return answer is { Text: not "" }
            && JsonSerializer.Deserialize(answer.Text, LeaderboardJson.Default.HighScoreEntry) is { } entry
                ? GetCellViewDataFromHighScoreEntry(entry)
                : null;
    }

    static string Region(string regionId) => LeaderboardEndpoint.Parameter("region", regionId);

    async Task<LeaderboardPage?> GetPageAsync(FormattableString request)
    {
        // Null means that the request failed or had no body; a JSON null gives a page without rows
        // instead.
        if (await endpoint.GetAsync(request) is not { Text: not "" } answer) return null;
        var entries = JsonSerializer.Deserialize(answer.Text, LeaderboardJson.Default.HighScoreEntryArray) ?? [];
        var header = answer.Header(headerMaxRankingSizeName);
        // The size comes from a header, not from the rows. "2500" gives 2500, but a missing header
        // or "2,500" gives 0, so 0 can come along with rows.
        var size = int.TryParse(header, CultureInfo.InvariantCulture, out var told) ? told : 0;
        return new([.. entries.Select(GetCellViewDataFromHighScoreEntry)], size);
    }

    /// <summary>
    /// Ownership is decided by id, so a namesake isn't taken for the player.
    /// </summary>
    LeaderboardEntryCellViewData GetCellViewDataFromHighScoreEntry(HighScoreEntry entry) => new(
        entry.Id, entry.Pos, entry.Name ?? "", entry.Level, entry.Xp, ownEntryChecker.IsOwnEntry(entry.Id),
        entry.Cc ?? "", new(entry.Frame, entry.Pic, entry.Pattern, entry.Color, GetProfilePictureTypeForLeaderboard()));

    ProfilePictureType GetProfilePictureTypeForLeaderboard()
    {
        // Asked for each entry, so an unknown type logs an error per row, yet the rows still come
        // through.
        if (type == LeaderboardType.Player) return ProfilePictureType.Player;
        if (type == LeaderboardType.Guild) return ProfilePictureType.Guild;
        Log.Error<LeaderboardEntryRequestHandler>($"No profile picture type defined for leaderboard type {type}");
        return ProfilePictureType.Unknown;
    }
}

/// <summary>Fetches the names that go with what the player has typed.</summary>
sealed class LeaderboardSearchRequestHandler(Toolbox tools, LeaderboardType type)
{
    readonly LeaderboardEndpoint endpoint = new(tools, type);

    /// <param name="languageCode">The server reads the region's id from it.</param>
    public async Task<IReadOnlyList<string>> GetSearchResultsAsync(string searchInput, string languageCode)
    {
        if (searchInput == "") return [];
        var language = LeaderboardEndpoint.Parameter("language", languageCode);
        var answer = await endpoint.GetAsync($"/search?name={WebUtility.UrlEncode(searchInput)}{language}");
        // A failed request and one without matches both give an empty list; the caller can't tell
        // them apart.
        return answer is { Text: not "" }
            ? JsonSerializer.Deserialize(answer.Text, LeaderboardJson.Default.StringArray) ?? []
            : [];
    }
}
