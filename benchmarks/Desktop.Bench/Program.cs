using Kestrel.Tidewood.Desktop.Bench;

// ./bench Desktop
StartUp.Run();
Frames.Run();
