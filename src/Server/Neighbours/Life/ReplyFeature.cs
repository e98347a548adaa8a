using System.Text.RegularExpressions;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Neighbours;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;
using Kestrel.Tidewood.Server.Guilds;
using Kestrel.Tidewood.Server.Guilds.Chat;

namespace Kestrel.Tidewood.Server.Neighbours.Life;

/// <summary>Simulated people answer what a real player writes, after the time that typing takes.</summary>
sealed class ReplyFeature(
    DesignData design, Clock clock, Schedule schedule, Players players, GuildRoster roster, ChatRooms rooms,
    Neighbourhood neighbourhood, NeighbourActs acts) : Feature
{
    const string ReplyJob = "neighbour's reply";
    const int TypingTime = 7;

    /// <summary>Several messages in a row get one answer. Where real players are together, only greetings do.</summary>
    public override void OnFact(Player player, Fact fact)
    {
        if (fact is not ChatMessageSent(var room, var text) || player.Profile.Neighbour != null)
            return;
        var occasion = OccasionOf(text);
        var hearers = rooms.Others(player, room).Select(id => players.Peek(id)!).ToList();
        var hasCompany = hearers.Exists(hearer => hearer.Profile.Neighbour is null);
        var speakers = hearers.Select(neighbourhood.Of).OfType<Neighbour>().ToList();
        if (speakers.Count == 0 || hasCompany && occasion != ChatOccasion.Greeting)
            return;

        var words = $" {string.Join(' ', WordsOf(text))} ";
        var named = speakers.Find(each => words.Contains($" {each.Type.Name} ", StringComparison.OrdinalIgnoreCase));
        var speaker = named ?? Neighbourhood.Somebody(speakers, clock.Now, new(clock.Now))!;
        player.Get<ReplyState>().DueByRoom[room.Id] = new(speaker.Id, occasion, room.Type);
        schedule.Set(ReplyJob, player.Id, clock.Now + TypingTime + clock.Now % TypingTime);
    }

    [Job(ReplyJob)]
    void ReplyInAllRooms(long listenerId)
    {
        if (players.Peek(listenerId) is not { } listener)
            return;
        var due = listener.Get<ReplyState>().DueByRoom.Values.ToList();
        listener.Get<ReplyState>().DueByRoom.Clear();
        foreach (var reply in due)
            Reply(listener, reply);
    }

    void Reply(Player listener, DueReply due)
    {
        if (players.Peek(due.Speaker) is not { } player || neighbourhood.Of(player) is not { } speaker)
            return;
        if (due.Room == ChatRoomType.P2P)
            acts.Say(speaker, listener, due.Occasion);
        else if (roster.Of(player) is { } guild && guild.Id == listener.Profile.GuildId)
            acts.Say(speaker, guild, due.Occasion, listener.Profile.Name, room: due.Room);
    }

    /// <summary>Who says goodbye often begins with a greeting: "Hey all, good night!"</summary>
    ChatOccasion OccasionOf(string text)
    {
        var words = WordsOf(text);
        var cued = design.NeighbourLines.Where(lines => lines.CueWords.Intersect(words).Any());
        return cued.OrderByDescending(lines => lines.Occasion == ChatOccasion.Farewell).FirstOrDefault()?.Occasion
            ?? (text.Contains('?') ? ChatOccasion.Question : ChatOccasion.Remark);
    }

    static string[] WordsOf(string text) => Regex.Split(text.Normalized().ToLowerInvariant(), @"\P{L}+");
}

[RemovedProperty("Due")]
sealed class ReplyState : IPlayerState
{
    public static string Domain => "reply";

    public Dictionary<string, DueReply> DueByRoom { get; init; } = [];
}

sealed record DueReply(long Speaker, ChatOccasion Occasion, ChatRoomType Room);
