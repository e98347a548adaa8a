namespace Kestrel.Tidewood.Engine.Ui.Widgets;

/// <summary>A component of a <see cref="Pressable"/> that can confirm or veto a press.</summary>
public interface IPressConfirmation
{
    /// <summary>The button stays locked until the answer is there.</summary>
    Task<bool> ConfirmAsync();
}
