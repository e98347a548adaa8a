-- Players made before set-up steps were recorded have had these: coins, gems, builders, wheat and the home island.
INSERT INTO player_state
SELECT id, 'setUp', json_object('Done', json_array(
    'chance', 'level', 'name', 'item 6 1', 'item 6 2', 'item 7 12', 'item 1 100', 'ground 1'))
FROM player;
