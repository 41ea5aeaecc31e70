Console.Error.WriteLine("no figures yet");
