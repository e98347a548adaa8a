namespace Kestrel.Tidewood.Game.Tests.Play.Habits;

/// <summary>Does one of some things between others that never end, each in its turn.</summary>
sealed class NowAndThen(params IHabit[] habits) : IHabit
{
    const int TurnsBetween = 5;

    int turn;

    public bool Act(Islander player)
    {
        if (++turn % TurnsBetween != 0) return false;
        var first = turn / TurnsBetween % habits.Length;
        return habits[first..].Concat(habits[..first]).Any(habit => habit.Act(player));
    }
}
