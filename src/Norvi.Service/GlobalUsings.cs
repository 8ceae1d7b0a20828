global using Norvi.shared.core;
global using Norvi.shared.models;
