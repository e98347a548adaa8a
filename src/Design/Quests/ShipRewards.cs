namespace Kestrel.Tidewood.Design.Quests;

public static class ShipRewards
{
    /// <summary>Each complete order reaches one more step, counted from 0.</summary>
    public static bool IsReached(int step, int completeOrders) => completeOrders > step;
}
