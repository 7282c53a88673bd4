const [POSITIONS, FIRST_STAGE] = [27, 20];
const GROUP = POSITIONS / 3;

/** Each stage opens one, in each of the three groups in turn. */
export default Array.from({ length: POSITIONS }, (_, i) => ({ id: i + 1, condition: FIRST_STAGE + 3 * (i % GROUP) + Math.floor(i / GROUP) }));
