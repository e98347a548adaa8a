using Kestrel.Tidewood.Desktop.Bench;

// ./bench Desktop, or one part of it: ./bench Desktop zoom
if (args is [] or ["start"]) StartUp.Run();
if (args is [] or ["frames"]) Frames.Run();
if (args is [] or ["zoom"]) ZoomFrames.Run();
if (args is [] or ["sea"]) SeaFrames.Run();
if (args is [] or ["grown"]) GrownFrames.Run();
