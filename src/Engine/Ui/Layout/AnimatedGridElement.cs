using System.Numerics;
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Scene;

namespace Kestrel.Tidewood.Engine.Ui.Layout;

/// <summary>A cell of an <see cref="AnimatedGrid"/>.</summary>
public class AnimatedGridElement : UiNode
{
    bool insideGrid;
    Tween? move;

    /// <summary>Asks the grid to take it out if it is in the row, and in if it isn't.</summary>
    public event Action<AnimatedGridElement>? Moved;

    /// <summary>Changing it lets the element glide in or out.</summary>
    public bool InsideGrid
    {
        get => insideGrid;
        set
        {
            if (insideGrid == value) return;
            insideGrid = value;
            Move();
        }
    }

    /// <summary>Its place among the grid's children.</summary>
    public int Order { get; internal set; }

    /// <summary>A part of it that is hidden while it moves.</summary>
    public SceneObject? EdgeHelper { get; init; }

    internal bool IsInRow { get; set; }
    internal bool IsMoving => move is { IsActive: true };

    public void Move() => Moved?.Invoke(this);

    public void SetInsideGridSilently(bool isInside)
    {
        insideGrid = isInside;
        MovementFinished();
    }

    /// <summary>It has come to rest in the row.</summary>
    protected virtual void OnShow() { }

    /// <summary>It has come to rest outside.</summary>
    protected virtual void OnHide() { }

    internal void MoveTo(Vector3 place, float seconds, Ease ease)
    {
        move?.Kill();
        if (IsInRow) Opacity = 1;
        EdgeHelper?.Active = false;
        move = Tween.Move(this, place, seconds, ease).OnEnd(Rest);
    }

    /// <summary>A move that is cut short by switching it off ends without its callback.</summary>
    protected override void OnDisabled()
    {
        if (move is not null) Rest();
    }

    void Rest()
    {
        move = null;
        if (!IsInRow) Opacity = 0;
        EdgeHelper?.Active = true;
        MovementFinished();
    }

    void MovementFinished()
    {
        if (insideGrid) OnShow();
        else OnHide();
    }
}
