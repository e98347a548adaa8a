namespace Kestrel.Tidewood.Game.Tests.Play.Habits;

/// <summary>Does one of some things between others that never end.</summary>
sealed class NowAndThen(params IHabit[] habits) : IHabit
{
    const int TurnsBetween = 5;

    int turn;

    public bool Act(Islander player) => ++turn % TurnsBetween == 0 && habits.Any(habit => habit.Act(player));
}
