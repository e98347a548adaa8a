using Kestrel.Tidewood.Game.Tests.Play.Habits;

namespace Kestrel.Tidewood.Game.Tests.Play;

static class HabitList
{
    /// <summary>One of each. What comes first is done first.</summary>
    public static IHabit[] Create()
    {
        var curiosity = new Curiosity();
        return
        [
            new Harvesting(), new Story(), new ChoosingNames(), new OpeningIslands(), new Marketing(),
            new Shipping(), new ServingCustomers(), new Befriending(), new LivingInGuild(), new FoundingGuild(),
            new PlacingRunes(), new Researching(), new Collecting(), new ClimbingLadders(), new Cruising(),
            new Constructing(), new Upgrading(), new BuyingLand(), new FeedingTheDog(), new FindingBargains(),
            new GoingFishing(curiosity), new Working(), new LookingAround(curiosity), new Strolling(curiosity),
        ];
    }
}
