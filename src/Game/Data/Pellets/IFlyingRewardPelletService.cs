using System.Numerics;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Data.Pellets;

public enum PelletDataType { Default, QuestCompleted }

/// <summary>One end of a flight in window pixels, and the point towards which the curve leaves it.</summary>
public readonly record struct BezierPoint(Vector2 Position, Vector2 ControlPosition);

/// <summary>How pellets fly. Both curves are read at the elapsed seconds.</summary>
/// <param name="PelletSpawnDelayInSec">The pause after each pellet of a list.</param>
/// <param name="ProgressCurve">The share of the way, from 0 to 1.</param>
public sealed record PelletFlyData(
    float TotalFlyingTime, float PelletSpawnDelayInSec, Func<float, float> ProgressCurve, Func<float, float> ScaleCurve)
{
    public static readonly PelletFlyData
        Default = Swooping(seconds: .95f, pause: .14f, size: 1),
        QuestCompleted = Swooping(seconds: 1.25f, pause: .25f, size: 1.4f);

    /// <summary>It pops up, lingers for its amount to be read, and shrinks as it rushes off.</summary>
    static PelletFlyData Swooping(float seconds, float pause, float size) => new(
        seconds, pause,
        time => .25f * Ease.OutCubic.Evaluate(time, seconds / 2) + .75f * Ease.InCubic.Evaluate(time, seconds),
        time => size * Ease.OutBack.Evaluate(time, .3f) * (1 - .4f * Ease.InCubic.Evaluate(time, seconds)));
}

/// <summary>
/// Lets what the player has gained fly to the displays that show it. The gains are in the inventory already; each
/// display shows its own when the pellet has landed. All positions are window pixels.
/// </summary>
public interface IFlyingRewardPelletService
{
    /// <summary>For callers that launch pellets one by one themselves.</summary>
    float DefaultPelletSpawnDelayInSeconds { get; }

    void RegisterPellet(InventoryItemData item, FlyingRewardPelletRegisterer target);

    void UnregisterPellet(InventoryItemData item, FlyingRewardPelletRegisterer target);

    /// <summary>Ends when the pellet has landed.</summary>
    Task DropPelletAsync(InventoryChange change, Vector2 start, PelletDataType type = default);

    /// <summary>
    /// Highest priority first, each from its own start; the last start serves all further ones. Ends when the last
    /// pellet is on its way.
    /// </summary>
    Task DropPelletsAsync(
        IEnumerable<InventoryChange> changes, IReadOnlyList<Vector2> starts, PelletDataType type = default);

    Task DropPelletsAsync(
        IEnumerable<ItemTransaction> gains, IReadOnlyList<Vector2> starts, PelletDataType type = default);

    Task DropPelletsAsync(IEnumerable<ItemParam> gains, IReadOnlyList<Vector2> starts, PelletDataType type = default) =>
        DropPelletsAsync(gains.Select(gain => gain.ToItemTransaction()), starts, type);

    Task DropPelletAsync(IEnumerable<InventoryChange> changes, Vector2 start, PelletDataType type = default) =>
        DropPelletsAsync(changes, [start], type);

    Task DropPelletAsync(IEnumerable<ItemTransaction> gains, Vector2 start, PelletDataType type = default) =>
        DropPelletsAsync(gains, [start], type);

    Task DropPelletAsync(IEnumerable<ItemParam> gains, Vector2 start, PelletDataType type = default) =>
        DropPelletsAsync(gains, [start], type);

    /// <summary>For callers that don't wait.</summary>
    void DropPellets(IEnumerable<ItemTransaction> gains, Vector2 start, PelletDataType type = default) =>
        Guard.InBackground(() => DropPelletAsync(gains, start, type));

    /// <summary>Any icon with an amount, such as points, flies out of the window. Ends when it has left.</summary>
    Task DropNonInventoryPelletAsync(string icon, long amount, Vector2 start);

    /// <param name="endOffset">From <paramref name="end"/> to the side from which the pellet comes in.</param>
    Task DropNonInventoryPelletAsync(
        string icon, long amount, Vector2 start, Vector2 end, Vector2 endOffset, PelletFlyData flyData);

    void UpdateInventoryDisplaysWithoutPelletDrop(IEnumerable<InventoryChange> changes);
}
