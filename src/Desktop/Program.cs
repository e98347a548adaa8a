Console.WriteLine("Tidewood");
