namespace Kestrel.Tidewood.Game.Tests.Play.Habits;

/// <summary>Something that a player does with the mouse once in some visits, and that nothing else waits for.</summary>
abstract class Occasional(int first, int visitsBetween) : IHabit
{
    int next = first;

    public bool Act(Islander player)
    {
        if (player.TimesByHand == 0 || player.Visits < next || !TryAct(player)) return false;
        next = player.Visits + visitsBetween;
        return true;
    }

    /// <summary>Answers false as long as there is nothing to do it with.</summary>
    protected abstract bool TryAct(Islander player);
}
