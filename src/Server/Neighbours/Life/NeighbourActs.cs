using System.Globalization;
using Google.Protobuf;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Design.Neighbours;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;

namespace Kestrel.Tidewood.Server.Neighbours.Life;

/// <summary>Simulated people act and speak through the handlers, so every rule holds for them.</summary>
sealed class NeighbourActs(DesignData design, Clock clock, Players players, Handlers handlers)
{
    /// <summary>False if it was refused.</summary>
    public bool Do<TResponse>(Neighbour neighbour, IRequest<TResponse> request)
        where TResponse : class, IMessage<TResponse>, new() => Do(players[neighbour.Id], request);

    /// <summary>They make nothing, so they are given what they are about to spend.</summary>
    public void Supply(Neighbour neighbour, params IEnumerable<ItemTransaction> goods)
    {
        var inventory = players[neighbour.Id].Inventory;
        foreach (var (item, amount) in goods.Summed())
            inventory.Overwrite(item, Math.Max(amount, inventory.GetAmount(item)));
    }

    /// <param name="about">The name of whom it is about.</param>
    public void Say(
        Neighbour speaker, Guild guild, ChatOccasion occasion, string about = "", long level = 0,
        ChatRoomType room = ChatRoomType.Guild)
    {
        var line = NextLine(guild.Get<LinesHeard>(), guild.Id, guild.Profile.Language, occasion);
        var name = NameIn(guild.Profile.Language, about);
        Send(speaker, new() { RoomType = room, Message = Fill(line, name, level) });
    }

    /// <summary>In private, and in the language in which the listener plays.</summary>
    public void Say(Neighbour speaker, Player listener, ChatOccasion occasion)
    {
        var line = NextLine(listener.Get<LinesHeard>(), listener.Id, listener.Profile.Language, occasion);
        var name = NameIn(listener.Profile.Language, listener.Profile.Name);
        Send(speaker, new()
        {
            RoomType = ChatRoomType.P2P, ReceiverPlayerId = listener.Id, Message = Fill(line, name, 0),
        });
    }

    /// <summary>Nobody needs an island to talk, and to lay one out takes a while.</summary>
    void Send(Neighbour speaker, SendChatMessageRequest message) => Do(players.Peek(speaker.Id)!, message);

    bool Do<TResponse>(Player player, IRequest<TResponse> request)
        where TResponse : class, IMessage<TResponse>, new()
    {
        player.Profile.LastLogin = clock.Now;
        return handlers.TryAct(player, request) is not null;
    }

    static string Fill(string line, string about, long level) =>
        string.Format(CultureInfo.InvariantCulture, line, about, level);

    /// <summary>The name that everybody starts with is stored in English.</summary>
    string NameIn(string language, string name) => DefaultPlayerName.NumberIn(name) is { } number
        ? Fill(LinesIn(language, ChatOccasion.Nameless)[0], number, 0)
        : name;

    /// <summary>Each audience hears all lines in an order of its own before any comes again.</summary>
    string NextLine(LinesHeard heard, long audience, string language, ChatOccasion occasion)
    {
        var lines = LinesIn(language, occasion);
        new Random((int)audience).Shuffle(lines);
        var count = heard.Counts.GetValueOrDefault(occasion);
        heard.Counts[occasion] = (count + 1) % lines.Length;
        return lines[count % lines.Length];
    }

    string[] LinesIn(string language, ChatOccasion occasion)
    {
        var fitting = design.NeighbourLines.Where(each => each.Occasion == occasion).ToList();
        return
        [
            .. (fitting.Find(each => each.Language == language)
                ?? fitting.Find(each => each.Language == NeighbourLinesType.DefaultLanguage))?.Lines ?? [""],
        ];
    }
}

sealed class LinesHeard : IGuildState, IPlayerState
{
    public static string Domain => "linesHeard";

    public Dictionary<ChatOccasion, int> Counts { get; init; } = [];
}
