using Kestrel.Tidewood.Game.Tests.Play.Habits;

namespace Kestrel.Tidewood.Game.Tests.Play;

/// <summary>All of them. What comes first is done first.</summary>
static class HabitList
{
    public static readonly IHabit[] All =
    [
        new Harvesting(), new Story(), new Marketing(), new Constructing(), new Upgrading(), new BuyingLand(),
        new Working(),
    ];
}
