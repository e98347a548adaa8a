using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Design.Neighbours;
using Kestrel.Tidewood.Server.Core;
using Kestrel.Tidewood.Server.Profile;

namespace Kestrel.Tidewood.Server.Neighbours;

/// <summary>
/// The simulated people of this world. They are players like any other, but until somebody needs more of one, there is
/// only a profile and a total of experience. Read those through <see cref="Players.Peek"/>.
/// </summary>
sealed class Neighbourhood(
    ServerOptions options, DesignData design, Clock clock, World world, Players players, TakenNames names)
{
    /// <summary>Those who are new to this world move in with the first question.</summary>
    public IReadOnlyList<Neighbour> All => options.HasNeighbours
        ? [.. design.Neighbours.Select(type => Find(type) ?? MoveIn(type))]
        : [];

    /// <summary>Null for a real player.</summary>
    public Neighbour? Of(Player player) =>
        player.Profile.Neighbour is { } id && design.Neighbours.Find(id) is { } type ? Find(type) : null;

    /// <summary>Writes what rankings and lists show of them, as of now.</summary>
    public void UpdateProfile(Player player, Neighbour neighbour)
    {
        var profile = player.Profile;
        profile.Level = Math.Max(1, neighbour.LevelAt(design, clock.Now));
        profile.LastLogin = Math.Max(profile.LastLogin, neighbour.LastSeenAt(clock.Now));
        player.Inventory.Overwrite(design.Constants.Experience, neighbour.ExperienceAt(design, clock.Now));
    }

    /// <summary>One of those who usually play at that time. If none does, somebody can't sleep.</summary>
    public static Neighbour? Somebody(IEnumerable<Neighbour> people, int time, Random random) =>
        people.OrderByDescending(each => each.Type.IsPlayingAt(time)).ThenBy(_ => random.Next()).FirstOrDefault();

    /// <summary>A real player may have taken the name before the neighbours came.</summary>
    public static string FreeName(string wanted, Func<string, bool> isFree) =>
        Enumerable.Range(1, int.MaxValue).Select(number => number == 1 ? wanted : $"{wanted} {number}").First(isFree);

    Neighbour? Find(NeighbourType type) =>
        world.Get<NeighbourhoodState>().Arrivals.TryGetValue(type.Id, out var arrival)
            ? new(arrival.Player, type, arrival.Time)
            : null;

    Neighbour MoveIn(NeighbourType type)
    {
        var player = players.CreateBare();
        var profile = player.Profile;
        profile.Neighbour = type.Id;
        profile.Country = design.Countries[type.Country].Name;
        profile.Picture = Choose(InventoryGroupType.ProfilePictures, type.Id.Value * 7);
        profile.Frame = Choose(InventoryGroupType.ProfileFrames, type.Id.Value % (1 + type.Level / 4));
        profile.Name = FreeName(type.Name, name => names.TryTake(player.Id, name));

        world.Get<NeighbourhoodState>().Arrivals[type.Id] = new(player.Id, clock.Now);
        var neighbour = new Neighbour(player.Id, type, clock.Now);
        UpdateProfile(player, neighbour);
        return neighbour;
    }

    int Choose(Id<InventoryGroupType> group, int number) =>
        design.InventoryItems(group).ToList() is { Count: > 0 } all ? all[number % all.Count].Id : 0;
}

sealed class NeighbourhoodState : IWorldState
{
    public static string Domain => "neighbourhood";

    public Dictionary<Id<NeighbourType>, Arrival> Arrivals { get; init; } = [];
}

sealed record Arrival(long Player, int Time);
