Console.WriteLine("Last Camp");
