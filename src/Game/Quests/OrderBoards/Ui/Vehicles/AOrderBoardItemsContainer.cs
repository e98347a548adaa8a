using System.Numerics;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Motion.States;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Quests.OrderBoards.Scenery;

namespace Kestrel.Tidewood.Game.Quests.OrderBoards.Ui.Vehicles;

/// <summary>The crates of one order, and the vehicle that takes them.</summary>
abstract class AOrderBoardItemsContainer : UiNode
{
    const int Places = 3;

    /// <param name="showContextAbove">On which side the crates open their panel.</param>
    protected AOrderBoardItemsContainer(VehiclePicture vehicle, bool showContextAbove)
    {
        Vehicle = vehicle;
        Items = [.. Enumerable.Range(0, Places)
            .Select(_ => new OrderBoardItem { ShowContextAbove = showContextAbove })];
        Crates = new() { Spacing = 15, AlignY = Align.Center, Children = Items };
    }

    public VehiclePicture Vehicle { get; }

    protected IReadOnlyList<OrderBoardItem> Items { get; }

    protected Row Crates { get; }

    public void Setup(OrderBoardItemsContainerData data)
    {
        if (data.OrderBoardItemData.Count > Items.Count)
        {
            Log.Error<AOrderBoardItemsContainer>("Order board data is larger than the order board item assets");
            return;
        }

        foreach (var (i, item) in Items.Index())
        {
            item.Active = i < data.OrderBoardItemData.Count;
            if (item.Active) item.Setup(data.OrderBoardItemData[i]);
        }

        CompleteSetup(data);
    }

    /// <summary>Shows the rest of the data, once the crates are set up.</summary>
    protected abstract void CompleteSetup(OrderBoardItemsContainerData data);
}

/// <summary>A vehicle in a dialog. It leaves to the right, and comes back from the left.</summary>
sealed class VehiclePicture : UiNode, IUpdated
{
    const float Gone = 1.3f, Returns = 1.5f, Back = 2.7f;

    readonly AnimationStateBridge bridge;
    readonly IconView picture;
    AnimationTimelineState? wanted, shown;

    /// <param name="way">From its place to where it is out of sight.</param>
    public VehiclePicture(string icon, float size, Vector2 way)
    {
        Clips = true;
        picture = Add(new IconView(icon, size) { Margin = -size / 3 });
        Vector3 ahead = new(way, 0), behind = new(-way.X, way.Y, 0);
        bridge = VehicleRound.AddTo(this, Gone, Back, Track.Keys(picture, ObjectProperties.Position,
            new(0, Vector3.Zero), new(.2f, Vector3.Zero), new(Gone, ahead, Ease.InQuad), new(Returns - .01f, ahead),
            new(Returns, behind), new(Back, Vector3.Zero, Ease.OutQuad)));
    }

    public string Icon
    {
        set
        {
            if (value == picture.Icon) return;
            if (shown is not null) picture.Before = picture.Icon;
            picture.Icon = value;
        }
    }

    /// <summary>The first state is there at once; later ones are travelled to. Returns whether it sets off.</summary>
    public bool Show(AnimationTimelineState next)
    {
        var before = wanted;
        wanted = next;
        return next == AnimationTimelineState.Producing && before is not (null or AnimationTimelineState.Producing);
    }

    /// <summary>What happened while another dialog covered it is shown afterwards.</summary>
    public void Update(float delta)
    {
        if (wanted is not { } state || state == shown || !bridge.Director.IsPlaying) return;
        if (shown is null) bridge.SetAnimationStateAndJumpToProgress(state, 0);
        else bridge.SetAnimationStateAndJumpToEndOfCurrentState(state);
        shown = state;
    }
}
