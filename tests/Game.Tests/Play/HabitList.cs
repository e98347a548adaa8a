/*
 * Builds the habits of a simulated player in order of priority, so moving an entry changes what is
 * done when several habits could act. Each call makes new objects, which keeps what a habit
 * remembers, such as whom it has invited, with one list.
 */
using Kestrel.Tidewood.Game.Tests.Play.Habits;

namespace Kestrel.Tidewood.Game.Tests.Play;

static class HabitList
{
    /// <summary>One of each. What comes first is done first.</summary>
    public static IHabit[] Create()
    {
        // The three pastimes, Befriending and LivingInGuild share this one object.
        var curiosity = new Curiosity();
        // These same instances stand in the list twice: wrapped in NowAndThen ahead of Working,
        // and by themselves at the very end, where they come after everything else.
        IHabit[] pastimes = [new GoingFishing(curiosity), new LookingAround(curiosity), new Strolling(curiosity)];
        return
        [
            new Saving(), new Harvesting(), new Story(), new RunningErrands(), new FollowingSeason(),
            new ClaimingAchievements(), new ReadingPost(), new ChoosingNames(), new OpeningIslands(),
            new ServingCustomers(), new Marketing(), new Shipping(), new Befriending(curiosity), new JoiningGuild(),
            new LivingInGuild(curiosity), new RunningProjects(), new CaringForGuild(), new FoundingGuild(),
            new LeadingGuild(), new ApplyingToGuild(), new Chatting(), new PlacingRunes(), new Researching(),
            new Collecting(), new ClimbingLadders(), new Cruising(), new Constructing(), new Rearranging(),
            new ClearingIsland(), new DressingUp(), new Upgrading(), new BuyingTheRest(), new BuyingLand(),
            new FeedingTheDog(), new FindingBargains(), new BuyingHotDeals(), new TakingMoreOrders(),
            new OpeningChests(), new TakingMoreWishes(), new UsingUpBait(), new LettingFishGo(), new ChangingPlans(),
            new AskingTooMuch(), new CuttingWaitsShort(), new SecuringIsland(), new TendingProfile(),
            new NowAndThen(pastimes), new Working(), .. pastimes,
        ];
    }
}
