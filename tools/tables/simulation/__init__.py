"""A player who lives by assets/tables, for forecast.py. The rules are the game's, made coarse."""
