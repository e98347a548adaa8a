using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Neighbours;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;
using Kestrel.Tidewood.Server.Guilds;
using Kestrel.Tidewood.Server.Guilds.Chat;

namespace Kestrel.Tidewood.Server.Neighbours.Life;

/// <summary>Simulated people answer what a real player writes, after the time that typing takes.</summary>
sealed class ReplyFeature(
    DesignData design, Clock clock, Schedule schedule, Players players, GuildRoster roster,
    Neighbourhood neighbourhood, NeighbourActs acts) : Feature
{
    const string ReplyJob = "neighbour's reply";
    const int TypingTime = 7;

    /// <summary>Several messages in a row get one answer. Where real players are together, only greetings do.</summary>
    public override void OnFact(Player player, Fact fact)
    {
        if (fact is not ChatMessageSent { Room.Type: not ChatRoomType.GuildAdmin } sent
            || player.Profile.Neighbour != null)
            return;
        var occasion = OccasionOf(sent.Text);
        var hearers = sent.Room.Partner is { } partner
            ? [players.Peek(partner)!]
            : roster.Members(roster.Require(player)).Where(member => member != player).ToList();
        var hasCompany = hearers.Exists(hearer => hearer.Profile.Neighbour is null);
        var speakers = hearers.Select(neighbourhood.Of).OfType<Neighbour>().ToList();
        if (speakers.Count == 0 || hasCompany && occasion != ChatOccasion.Greeting)
            return;

        var named = speakers.Find(each => sent.Text.Contains(each.Type.Name, StringComparison.OrdinalIgnoreCase));
        var speaker = named ?? Neighbourhood.Somebody(speakers, clock.Now, new(clock.Now))!;
        player.Get<ReplyState>().Due = new(speaker.Id, occasion, IsPrivate: sent.Room.Partner != null);
        schedule.Set(ReplyJob, player.Id, clock.Now + TypingTime + clock.Now % TypingTime);
    }

    [Job(ReplyJob)]
    void Reply(long listenerId)
    {
        if (players.Peek(listenerId) is not { } listener || listener.Get<ReplyState>().Due is not { } due)
            return;
        listener.Get<ReplyState>().Due = null;
        var player = players[due.Speaker];
        if (neighbourhood.Of(player) is not { } speaker)
            return;
        if (due.IsPrivate)
            acts.Say(speaker, listener, due.Occasion);
        else if (roster.Of(player) is { } guild && guild.Id == listener.Profile.GuildId)
            acts.Say(speaker, guild, due.Occasion, listener.Profile.Name);
    }

    ChatOccasion OccasionOf(string text)
    {
        var words = PlayerTexts.WordsOf(text);
        return design.NeighbourLines.FirstOrDefault(lines => lines.CueWords.Intersect(words).Any())?.Occasion
            ?? (text.Contains('?') ? ChatOccasion.Question : ChatOccasion.Remark);
    }
}

sealed class ReplyState : IPlayerState
{
    public static string Domain => "reply";

    public DueReply? Due { get; set; }
}

sealed record DueReply(long Speaker, ChatOccasion Occasion, bool IsPrivate);
