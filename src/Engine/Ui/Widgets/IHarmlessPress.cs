namespace Kestrel.Tidewood.Engine.Ui.Widgets;

/// <summary>
/// A component of a <see cref="Pressable"/> that may be pressed unread, by a key or by one of many quick clicks: it
/// neither spends gems nor destroys anything.
/// </summary>
public interface IHarmlessPress;
