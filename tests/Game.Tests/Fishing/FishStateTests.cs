using System.Numerics;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Game.Fishing.Fish;

namespace Kestrel.Tidewood.Game.Tests.Fishing;

public sealed class FishStateTests
{
    const string Unanswered = "LockOn Nibble Bite Flee(ReeledTooLate) Respawn MoveRandomly";

    /// <summary>The fish faces −x; its place is counted from the bobber.</summary>
    [Theory]
    [InlineData("harbourSmall", 3.9f, Unanswered)]
    [InlineData("harbourSmall", 4.1f, "")]
    [InlineData("harbourSmall", -1, "")]
    [InlineData("harbourFlat", -1, Unanswered)]
    [InlineData("harbourFlat", 2, "")]
    [InlineData("reefMedium", .8f, "Flee(StartledByBobber) Respawn MoveRandomly")]
    [InlineData("reefMedium", 1, Unanswered)]
    public void A_fish_near_a_bobber_goes_through_its_states(string shadow, float x, string expected)
    {
        using var trip = new FishingTrip(shadow);
        trip.Fish.Set(new WorldPosition(FishingTrip.Aim + new Vector3(x, 0, 0)));

        trip.ClickOn(FishingTrip.Aim);

        List<string> states = [];
        for (var frame = 0; frame < 20 * 60 && states is not [.., "MoveRandomly"]; frame++)
        {
            trip.Player.RunFor(1 / 60d);
            if (trip.State is { StateChanged: true, CurrentState: var state, SubState: var why })
                states.Add(why == FishSubState.None ? $"{state}" : $"{state}({why})");
            if (trip.Fish.Has<FishRespawnTimer>()) Assert.Equal(Vector3.Zero, trip.Fish.Get<WorldScale>().Value);
        }
        Assert.Equal(expected, string.Join(' ', states));
    }

    [Fact]
    public void Only_the_nearest_fish_locks_on_and_its_flight_startles_its_neighbour()
    {
        using var trip = new FishingTrip();
        var neighbour = trip.AddFish(-1, "harbourSmall", trip.Fish.Place + new Vector3(.5f, 0, 0));

        trip.ClickOn(FishingTrip.Aim);
        trip.WaitFor(FishState.Bite);
        Assert.Equal(FishState.MoveRandomly, neighbour.Get<CurrentFishState>().CurrentState);

        trip.Player.Until(() => neighbour.Get<CurrentFishState>().SubState == FishSubState.StartledByOtherFish, 10);
    }

    [Fact]
    public void A_hooked_fish_is_not_startled()
    {
        using var trip = new FishingTrip();
        trip.Hook();

        trip.AddFish(-1, "harbourSmall", trip.Fish.Place).Switch<FleeOrigin>(on: true);

        Assert.True(trip.Reel(clicksPerSecond: 3));
    }
}
