/*
 * Registers gallery scenes for the inbox dialog, its deletion prompt, its news tab and letters of
 * each type. A letter scene goes through OpenAtAsync, which asks the server for a message with a
 * title and body made up here, waits until the inbox knows it, and opens the dialog at it. TitleOf
 * and BodyOf build the records for a type, and a null from them is sent as an empty record.
 * Ranking supplies one set of invented players to the projects and events alike.
 */
using Google.Protobuf;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Time;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Inbox.Ui.Messages;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.Quests;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Inbox.Ui;

using Type = Kestrel.Tidewood.Protocol.InboxMessageType;
/// <summary>A gallery scene for each type of message: the server sends one, and the dialog opens at it.</summary>
sealed class InboxScenes(GameSetup game)
{
    /// <summary>
    /// Countries is read at the same index as Names, so it needs at least as many entries.
    /// </summary>
    static readonly string[] Names = ["Marlin", "Pippa", "Old Tobias", "Saskia", "Noor", "Benedikt"];
    static readonly string[] Countries = ["GB", "NL", "DE", "SE", "FR", "AT"];

    int Now => game.Get<ITimeService>().CurrentUtcTimestampInt;

    /// <summary>
    /// Built anew on each access, so a scene can put the items into its message without sharing
    /// them with another.
    /// </summary>
    ItemParam[] Gift =>
    [
        new ItemTransaction(game.Options.Design.Constants.SoftCurrency, 250).ToItemParam(),
        new ItemTransaction(game.Options.Design.Constants.HardCurrency, 5).ToItemParam(),
        new ItemTransaction(game.Options.Design.Resources["bread"].Item, 3).ToItemParam(),
    ];

    public void Add()
    {
        game.Scene("inbox", () => new InboxDialog());
        game.Scene("inbox/delete", () => new ConfirmInboxMessageDeletion());
        game.Scene("inbox/news", () =>
        {
            var dialog = new InboxDialog();
            // The tab is changed in the background because the dialog has to be returned before it
            // can be shown. Awaiting Shown here in the foreground would hold back the very dialog
            // it waits for.
            Guard.InBackground(async () =>
            {
                await dialog.Shown;
                dialog.ShowTab(InboxDialogTabType.News);
            });
            return dialog;
        });
        foreach (var data in InboxMessageTypeAdditionalData.All)
            game.Scene($"inbox/{data.MessageType}", () => OpenAtAsync(data.MessageType));
        // Starts of text keys, not whole ones: TitleOf adds ".title" and BodyOf adds ".text".
        string[] plain =
            ["letters.liked", "letters.thanks", "letters.declined", "letters.expelled", "letters.cruise"];
        GuildRoleType[] ranks = [GuildRoleType.Deputy, GuildRoleType.CoLeader, GuildRoleType.Leader];
        // The rank's enum name becomes part of the key, as in "letters.promotion.Deputy". These
        // scenes all use CompensationMessage, the type whose texts can be chosen freely.
        foreach (var texts in plain.Concat(ranks.Select(rank => $"letters.promotion.{rank}")))
            game.Scene($"inbox/{texts}", () => OpenAtAsync(Type.CompensationMessage, texts));
    }

    /// <param name="texts">What a letter says that only names its texts.</param>
    async Task<UiNode> OpenAtAsync(Type type, string? texts = null)
    {
        // The pattern before && is one test: texts must be null or "letters.cruise", and the type
        // must not be among those listed. So a voucher without texts gets the gift,
        // "letters.liked" does not, and a guild invitation does not either.
        var hasGift = texts is null or "letters.cruise" && type is not (Type.SystemMessage
            or Type.SeasonFestivalEndIsNearMessage or Type.GuildInvitation or Type.GuildInvitationFromApplication
            or Type.PlayerEventCompletedMessage or Type.GuildEventCompletedMessage
            or Type.GuildEventCruiseShipCompletedMessage);
        var sent = await game.Get<INetworkService>().SendNetworkMessageAsync(new SendInboxMessageCheatRequest
        {
            MessageType = type,
            TitleProtoMessage = TitleOf(type, texts)?.ToByteString() ?? ByteString.Empty,
            BodyProtoMessage = BodyOf(type, texts)?.ToByteString() ?? ByteString.Empty,
            AttachmentItem = { hasGift ? Gift : [] },
        });
        var inbox = game.Get<IInboxService>();
        // The reply gives the message id, but the title may reach the inbox later. Without this
        // wait FindTitle could return null and the dialog would open without a selected letter.
        await game.Stage.Loop.Until(() => inbox.FindTitle(sent.MessageId) is not null);
        return new InboxDialog { FirstTitle = inbox.FindTitle(sent.MessageId) };
    }

    /// <summary>
    /// Without texts the compensation letter falls back to "letters.levelGift". Types that end in
    /// null are sent with no title record.
    /// </summary>
    static IMessage? TitleOf(Type type, string? texts) => type switch
    {
        Type.CompensationMessage => new InboxMessageCompensationTitleParam
        {
            CompensationType = CompensationType.TextIsLocaKey, HardCodedText = $"{texts ?? "letters.levelGift"}.title",
        },
        Type.GuildInvitation or Type.GuildInvitationFromApplication =>
            new InboxMessageGuildInvitationTitleParam { GuildName = "Salty Gulls" },
        _ => null,
    };

    /// <summary>
    /// Liked and thanks letters name a player, other compensation letters the guild. The two guild
    /// event types share one record and differ in the league change: -1 for the plain event, 0 for
    /// the cruise ship, so the gallery shows both a drop and no change.
    /// </summary>
    IMessage? BodyOf(Type type, string? texts) => type switch
    {
        Type.CompensationMessage => new InboxMessageCompensationBodyParam
        {
            CompensationType = CompensationType.TextIsLocaKey, HardCodedText = $"{texts ?? "letters.levelGift"}.text",
            Name = texts is "letters.liked" or "letters.thanks" ? Names[0] : "Salty Gulls",
        },
        Type.VoucherMessage => new InboxMessageVoucherBodyParam { VoucherCode = "FAIRWINDS" },
        Type.VessaMessage => new InboxMessageVessaBodyParam { Item = { Gift } },
        Type.HelpFulfillOrder => new InboxMessageHelpFulfillOrderBodyParam { PlayerName = Names[0] },
        Type.SeasonFestivalEndIsNearMessage => EndOfSeason(),
        Type.GuildInvitation or Type.GuildInvitationFromApplication =>
            new InboxMessageGuildInvitationBodyParam { GuildId = 1, InviterName = Names[1] },
        Type.GuildProjectCompletedMessage => new InboxMessageGuildProjectCompletedBodyParam
        {
            BalancingId = game.Options.Design.GuildProjects[0].Id.Value,
            DifficultyLevel = 3, Duration = 20_400, EndTime = Now,
            Contribution = { Ranking().Select(ContributionOf) },
            ContributionReward = { Ranking().Select(entry => new ItemParam(Gift[0]) { Amount = entry.Points / 10 }) },
        },
        Type.PlayerEventCompletedMessage => new InboxMessagePlayerEventCompletedBodyParam
        {
            Rank = 2, LeagueLevel = 3, PlayerLeagueLevel = 4, PlayerLeagueLevelChange = 1, EventEndTime = Now,
            Ranking = { Ranking() },
        },
        Type.GuildEventCompletedMessage or Type.GuildEventCruiseShipCompletedMessage =>
            new InboxMessageGuildEventCompletedBodyParam
            {
                Rank = 4, LeagueLevel = 3, GuildLeagueLevel = 2, EventEndTime = Now, Ranking = { Ranking() },
                GuildLeagueLevelChange = type == Type.GuildEventCompletedMessage ? -1 : 0,
            },
        _ => null,
    };

    /// <summary>Of the running one, so that the letter leads to it.</summary>
    InboxMessageSeasonFestivalEndIsNearBodyParam EndOfSeason()
    {
        // The result is not checked because season may be null: both ids then become 0 and the
        // scene still opens, though its letter refers to no event.
        game.Get<IQuestService>().SeasonalQuests.TryGetRunningSeasonPassEvent(out var season);
        return new()
        {
            EventId = season?.EventId ?? 0, BalancingId = season?.BalancingId ?? 0, EventEndTime = Now + 80_000,
        };
    }

    /// <summary>
    /// Points fall by 370 a place: 2400, 2030, 1660, 1290, 920, 550. The project letter's rewards
    /// are a tenth of these in whole numbers, 240 down to 55. A seventh name would still give 180
    /// points, an eighth would fall below zero.
    /// </summary>
    static IEnumerable<RankingParam> Ranking() => Names.Select((name, index) => new RankingParam
    {
        Rank = index + 1, Id = index, Name = name, CountryCode = Countries[index], Points = 2400 - index * 370,
    });

    /// <summary>
    /// Taken from the ranking entry, so that the contributions and the rewards, made from separate
    /// calls of Ranking, agree row by row.
    /// </summary>
    static GuildProjectContributionParam ContributionOf(RankingParam entry) => new()
    {
        Rank = entry.Rank, PlayerId = entry.Id, Name = entry.Name, CountryCode = entry.CountryCode,
        Amount = entry.Points,
    };
}
