Console.WriteLine("Norvi");
