/*
 * Links the player to a support desk, with the help page in the browser as the way out.
 * InitializeSupportDeskSdk has to run first; until it has installed a desk, the support page opens
 * in the browser and the check for unread messages answers false. After that, changes of the
 * player's id or name log the player in. The unread check turns the desk's event into a task
 * through unreadRequest, which callers share. Updates of a conversation start the same check, and
 * each count that arrives also goes out as a game event.
 */
using System.Net;
using System.Text.Json;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Platform;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Core.Application;
using Kestrel.Tidewood.Game.Progression;
using Kestrel.Tidewood.Game.Services.Tracking;
using Kestrel.Tidewood.Game.Ui.Dialogs;
using Kestrel.Tidewood.Game.Ui.Localization;
using static Kestrel.Tidewood.Game.Services.Support.SupportDeskCustomIssueFieldsType;

namespace Kestrel.Tidewood.Game.Services.Support;

sealed class SupportDeskService(ISupportDesk desk, IReadOnlyList<SupportDeskPlatformData> configData, Device device)
    : GameService, ISupportDeskService
{
    const double UnreadMessageRequestTimeout = 15;

    /// <summary>
    /// The latest request for the unread count. It stays here after it has ended, and the next
    /// check replaces it.
    /// </summary>
    TaskCompletionSource<bool>? unreadRequest;
    bool isInstalled;

    /// <summary>Where the publisher's staff look a player up.</summary>
    public string PlayerMessagingAddress { get; init; } = "";

    IPlayerService Player => Get<IPlayerService>();

    public void InitializeSupportDeskSdk()
    {
        var platform = PlatformUtils.GetCurrentPlatform();
        // A platform without an account is no error: isInstalled stays false and the browser page
        // is used.
        if (configData.FirstOrDefault(data => data.Platform == platform) is not { } account) return;
        if (!desk.IsAvailable)
        {
            Log.Error<SupportDeskService>($"There is no support desk on {platform}");
            return;
        }

        desk.Install(account.AppId, account.DomainName, new Dictionary<string, object>
        {
            ["isForChina"] = device.CountryCode.Equals("CN", StringComparison.OrdinalIgnoreCase),
            ["enableInAppNotification"] = false,
            ["enableLogging"] = false,
        });
        // Set only after Install has returned, so an exception there leaves the browser page in
        // use.
        isInstalled = true;
        // Listening starts before the player is logged in, so that a refused login is heard.
        new SupportDeskEventsListener(OnUnreadMessageCountReceived, OnSupportDeskUpdateReceived).ListenTo(desk);

        // The name arrives after the id, with the player's state.
        Player.PlayerId.Watch(_ => Guard.Run(LogIn));
        Player.PlayerName.Watch(_ => Guard.Run(LogIn));
        Loop.Quitting.Register(() => Guard.Run(desk.Logout));
    }

    public void ShowSupportPage()
    {
        if (isInstalled) desk.ShowFaqs(GetConversationConfig(tags: [], fullPrivacy: false, ContactUs.Always));
        else Guard.InBackground(OpenHelpPageAsync);
    }

    /// <summary>Without a browser, the page's address is shown.</summary>
    public async Task OpenHelpPageAsync()
    {
        // Ends here if the page could be opened. The dialog below shows the address without the
        // query, which is shorter to read and type.
        if (await Get<Links>().OpenAsync(GetSupportUrl())) return;
        var page = LocalizerParams.CreateUnlocalizedPlainText(SupportAddress.Page(Stage.Tools));
        await Get<IUiStackingService>().AskAsync(new SingleButtonDialog("noBrowser.notice", page));
    }

    public async Task<bool> CheckForUnreadSupportMessagesAsync()
    {
        if (!isInstalled) return false;
        // A caller that comes while a request is open shares its answer. The desk's event carries
        // only a count, so it couldn't be matched to one of several requests.
        if (unreadRequest is { Task: { IsCompleted: false } pending }) return await pending;

        // The field is set before the desk is asked, because the answer may arrive inside that
        // call. The local keeps hold of this request, since the field may already hold a newer one
        // when the method resumes.
        var request = unreadRequest = new();
        try
        {
            desk.RequestUnreadMessageCount();
            await Loop.EndsWithinAsync(UnreadMessageRequestTimeout, request.Task);
        }
        finally
        {
            // Does nothing if the count has arrived. After a timeout or an exception it completes
            // the task with false, so that callers who share it aren't left waiting and the next
            // check can ask again.
            request.TrySetResult(false);
        }
        return await request.Task;
    }

    /// <summary>
    /// The query already begins with a question mark, so the name is added with an ampersand. It is
    /// encoded because a name may contain spaces or ampersands.
    /// </summary>
    string GetSupportUrl() =>
        SupportAddress.Page(Stage.Tools) + SupportAddress.Query(Stage.Tools, device, Player.PlayerId.Current)
        + $"&uname={WebUtility.UrlEncode(Player.PlayerName.Current)}";

    void LogIn()
    {
        // With id 0 there is no player to log in yet; the watch on the id runs this again when it
        // changes.
        if (Player.PlayerId.Current == 0) return;
        desk.Login(new Dictionary<string, string>
        {
            ["userId"] = $"{Player.PlayerId.Current}", ["userName"] = Player.PlayerName.Current,
        });
    }

    void OnUnreadMessageCountReceived(int count)
    {
        // A count can also arrive when no request is open, and then only the game event below has
        // an effect. A count of 0 gives false, 3 gives true.
        unreadRequest?.TrySetResult(count > 0);
        Events.SendEvent(new SupportDeskUnreadSupportMessagesUpdated(count > 0));
    }

    /// <summary>
    /// The result is dropped here, since the answer reaches the game through the event that
    /// OnUnreadMessageCountReceived sends.
    /// </summary>
    void OnSupportDeskUpdateReceived() => Guard.InBackground(CheckForUnreadSupportMessagesAsync);

    Dictionary<string, object> GetConversationConfig(string[] tags, bool fullPrivacy, ContactUs contactUs)
    {
        var config = new Dictionary<string, object> { ["cifs"] = GetCustomIssueFields() };
        // The key is left out when there are no tags, as when the support page is opened.
        if (tags.Length > 0) config["tags"] = tags;
        config["fullPrivacy"] = fullPrivacy;
        // The desk gets the name as text in capitals, so Always becomes ALWAYS.
        config["enableContactUs"] = JsonNamingPolicy.SnakeCaseUpper.ConvertName($"{contactUs}");
        return config;
    }

    Dictionary<string, object> GetCustomIssueFields()
    {
        var game = Get<IGamePropertyService>();
        var playerId = Player.PlayerId.Current;
        var profile = $"/entity/game/{game.GameId}/network/{game.NetworkId}/instance/1/player/{playerId}/tab/profile";
        return new()
        {
            ["language"] = Field(Singleline, device.LanguageCode),
            ["networkid"] = Field(Number, game.NetworkId),
            ["gameid"] = Field(Number, game.GameId),
            ["userid"] = Field(Singleline, playerId),
            ["applicationversion"] = Field(Singleline, device.Version),
            ["instanceId"] = Field(Number, Get<IWexoTrackingService>().InstanceId),
            ["username"] = Field(Singleline, Player.PlayerName.Current),
            ["vessa_link"] = Field(Singleline, PlayerMessagingAddress + profile),
            ["game"] = Field(Dropdown, "Glimmer Cove"),
        };

        // Each value is sent as text, whatever its type says: Field(Number, 7) gives the type
        // "number" and the value "7".
        static Dictionary<string, string> Field(SupportDeskCustomIssueFieldsType type, object value) =>
            new() { ["type"] = $"{type}".ToLowerInvariant(), ["value"] = $"{value}" };
    }
}
