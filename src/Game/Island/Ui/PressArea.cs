using Kestrel.Tidewood.Engine.Ui.Widgets;

namespace Kestrel.Tidewood.Game.Island.Ui;

/// <summary>Makes one large button of all that is in it.</summary>
sealed class PressArea(Func<Task> press) : Pressable
{
    protected override Task RunAsync() => press();
}
