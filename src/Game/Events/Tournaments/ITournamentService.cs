using System.Diagnostics.CodeAnalysis;
using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Game.Events.Tournaments.Ui;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Events.Tournaments;

/// <summary>One series of tournaments: that of the players, of the guilds or of the cruise ship.</summary>
public interface ITournamentService
{
    /// <summary>Floats up from its building while none runs.</summary>
    string TournamentNotActiveLocaKey { get; }

    Func<TournamentDialog> TournamentDialogViewAsset { get; }

    /// <summary>The event that the calendar runs.</summary>
    EventType TournamentBalancingAsset { get; }

    /// <summary>The leagues of that event, with their thresholds and prizes.</summary>
    TournamentType Tournament { get; }

    /// <summary>The league of the player, or of the player's guild.</summary>
    int LeagueLevel { get; }

    /// <summary>Shows and collects the threshold rewards that wait in the inbox.</summary>
    Task ShowThresholdRewardsAsync();

    Task ShowThresholdRewardsAsync(IReadOnlyList<InboxMessageTitleParam> eligibleMessageTitles);

    /// <summary>Collects and shows the prizes that wait in the inbox, and the league changes.</summary>
    Task ShowRankingRewardsAsync();

    Task ShowRankingRewardsAsync(IReadOnlyList<InboxMessageTitleParam> eligibleMessageTitles);

    /// <summary>What happiness or the guild's booster makes of some points.</summary>
    long GetBuffedPointReward(long baseValue);

    /// <summary>For players the multiplier at that happiness; for guilds the booster's share on top.</summary>
    double GetTournamentPointsFactor(long happiness);

    /// <summary>The newest result among them decides.</summary>
    Task UpdateLeagueLevelFromMessages(IReadOnlyList<InboxMessageTitleParam> pushedMessages);

    /// <summary>False unless one runs and the player meets its requirements.</summary>
    bool TryGetActiveTournamentPointDefinition([NotNullWhen(true)] out PointsDefinition? points);

    /// <summary>Shows the running tournament until its dialog closes, or says at the pointer that none runs.</summary>
    Task OpenTournamentDialogAsync();
}

/// <summary>The tournament for which orders earn points.</summary>
public interface IPlayerTournamentService : ITournamentService
{
    /// <summary>Has the level as its placeholder.</summary>
    string PlayerTournamentUnlocksAtLevelLocaKey { get; }
}

/// <summary>The tournament for which a guild's projects earn points.</summary>
public interface IGuildTournamentService : ITournamentService;

/// <summary>The tournament for which a guild's cruise missions earn points. Its league is 0 until one is set.</summary>
public interface ICruiseShipTournamentService : ITournamentService
{
    int CruiseShipSubLeagueAmount { get; }

    void SetCurrentLeague(LeagueParam league);

    /// <summary>The guild's points, as far as its missions are known.</summary>
    int GetTournamentPointsBasedOnCurrentMissionData();
}

public static class TournamentServices
{
    public static ITournamentService TournamentOf(this Toolbox tools, TournamentKind kind) => kind switch
    {
        TournamentKind.Player => tools.Get<IPlayerTournamentService>(),
        TournamentKind.Guild => tools.Get<IGuildTournamentService>(),
        TournamentKind.CruiseShip => tools.Get<ICruiseShipTournamentService>(),
        _ => throw new ArgumentOutOfRangeException(nameof(kind), $"Unknown tournament of type {kind}"),
    };
}
