namespace Kestrel.Tidewood.Engine.Ui.Widgets;

/// <summary>Runs its action when pressed. It has no look of its own: put a card or a picture into it.</summary>
public class PressArea : Pressable
{
    public Action Action
    {
        set => ActionAsync = () =>
        {
            value();
            return Task.CompletedTask;
        };
    }

    public Func<Task> ActionAsync { get; set; } = () => Task.CompletedTask;

    protected override Task RunAsync() => ActionAsync();
}
