namespace Kestrel.Tidewood.Engine.Ui.Layout;

/// <summary>Where something goes within the room it is given, along one axis.</summary>
public enum Align { Stretch, Start, Center, End }
