using Kestrel.Tidewood.Design.Neighbours;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;
using Kestrel.Tidewood.Server.Guilds;

namespace Kestrel.Tidewood.Server.Neighbours.Life;

/// <summary>Simulated members remark on what has happened, and now and then on nothing at all.</summary>
sealed class TalkHabit(Players players, GuildLog log, NeighbourActs acts) : Feature, IGuildHabit
{
    const int SmallTalkInterval = 20 * 60;

    /// <summary>After a long pause, nobody comments on all that happened during it.</summary>
    const int MostRemarks = 2;

    public void Play(GuildRound round)
    {
        var state = round.Guild.Get<GuildTalkState>();
        var isFirstRound = state.Levels.Count == 0;
        var news = log.Latest(round.Guild).TakeWhile(entry => entry.Id > state.LastLogEntry).ToList();
        state.LastLogEntry = news.FirstOrDefault()?.Id ?? state.LastLogEntry;
        var levelUps = LevelUps(round, state);

        // A simulated guild logs all its levels when it is founded, which is no news.
        var remarks = news.Where(entry => entry.Time >= round.Now - round.Elapsed)
            .Where(entry => !isFirstRound || entry.Type != GuildLogType.GuildLevelUp).Reverse()
            .SelectMany(entry => RemarksOn(round, entry)).Concat(levelUps).TakeLast(MostRemarks).ToList();
        if (remarks.Count == 0 && (isFirstRound || round.Happens(SmallTalkInterval)))
            remarks.Add(new(ChatOccasion.SmallTalk));

        foreach (var (occasion, about, level) in remarks)
        {
            var isAboutOneself = occasion == ChatOccasion.Arrival;
            if (round.Somebody(neighbour => isAboutOneself == (neighbour.Id == about)) is { } speaker)
                acts.Say(speaker, round.Guild, occasion, players.Peek(about)?.Profile.Name ?? "", level);
        }
    }

    static List<Remark> LevelUps(GuildRound round, GuildTalkState state)
    {
        var before = state.Levels;
        state.Levels = round.RealMembers.ToDictionary(member => member.Id, member => member.Profile.Level);
        return
        [
            .. from member in state.Levels
               where member.Value > before.GetValueOrDefault(member.Key, int.MaxValue)
               select new Remark(ChatOccasion.LevelUp, member.Key, member.Value),
        ];
    }

    static Remark[] RemarksOn(GuildRound round, GuildLogParam entry) => (entry.Type, entry.Parameters[0]) switch
    {
        (GuildLogType.ANewPlayerJoined, var newcomer) when round.Guild.Members.Find(newcomer) != null =>
            [new(ChatOccasion.Arrival, newcomer), new(ChatOccasion.Welcome, newcomer)],
        (GuildLogType.GuildLevelUp, var level) => [new(ChatOccasion.GuildLevelUp, Level: level)],
        (GuildLogType.ProjectStarts, _) => [new(ChatOccasion.ProjectStarted)],
        (GuildLogType.ProjectWasCompleted, _) => [new(ChatOccasion.ProjectCompleted)],
        (GuildLogType.ProjectFailed, _) => [new(ChatOccasion.ProjectFailed)],
        _ => [],
    };

    sealed record Remark(ChatOccasion Occasion, long About = 0, long Level = 0);
}

sealed class GuildTalkState : IGuildState
{
    public static string Domain => "guildTalk";

    /// <summary>The latest that was remarked on, or passed over.</summary>
    public long LastLogEntry { get; set; }

    /// <summary>Of the real members, at the last round.</summary>
    public Dictionary<long, int> Levels { get; set; } = [];
}
