/*
 * Reads the small tables that put words to the ids in stored facts. The statements are prepared
 * once, but the rows are read anew at each call, so a caller who needs the words often should hold
 * on to the maps. Two of the maps have no table of their own and are derived from the ids of the
 * board classes.
 */
import type { BoardClass, SpotType } from '../../../bridge/requests';
import type { HandCategory } from '../../../insights/patternsContext';
import type { Connection } from '../../database/connection';

/** The words for the small numbers in which facts describe a decision. */
export type Dictionaries = ReturnType<ReturnType<typeof prepareDictionaries>['readDictionaries']>;

type HandClass = { id: number; label: string; rank1: number; rank2: number; suited: 0 | 1; category: HandCategory };
type SizeBucket = { id: number; label: string; min_pct: number; max_pct: number };

export function prepareDictionaries(db: Connection) {
  const readSpotTypes = db.prepare<[], SpotType>(
    'SELECT id, label, display_name, street, topology FROM dim_spot_type ORDER BY id',
  );
  const readBoardClasses = db.prepare<[], BoardClass>(
    'SELECT id, high_card_tier, texture, paired, connectivity, label FROM dim_board_class ORDER BY id',
  );
  const readHandClasses = db.prepare<[], HandClass>(
    'SELECT id, label, rank1, rank2, suited, category FROM dim_hand_class',
  );
  const readSizes = db.prepare<[], SizeBucket>('SELECT id, label, min_pct, max_pct FROM dim_size_bucket');
  // The table name goes into the SQL as it is, so pass only fixed names.
  const labelsOf = (table: string) => {
    const read = db.prepare<[], { id: number; label: string }>(`SELECT id, label FROM ${table}`);
    return () => new Map(read.all().map(({ id, label }) => [id, label]));
  };
  const readPositions = labelsOf('dim_position');
  const readStreets = labelsOf('dim_street');
  const readActions = labelsOf('dim_action');
  const readPotFamilies = labelsOf('dim_pot_family');
  const readStacks = labelsOf('dim_stack_bucket');

  return {
    getSpotTypeRegistry: () => readSpotTypes.all(),
    getBoardClasses: () => readBoardClasses.all(),

    /** Every dictionary as a map from the number. One whose table is missing is empty. */
    readDictionaries: () => {
      // Read once for three maps, and the order by id matters. Ids 1 to 3 share family 1, where
      // the last one written stays, so the family holds the row of board 3; use only what its
      // three boards have in common. Tiers span 18 ids: 18 still gives 1, and 19 gives 2.
      const boards = readBoardClasses.all();
      return {
        spotTypes: byId(readSpotTypes.all()),
        positions: readPositions(),
        streets: readStreets(),
        actions: readActions(),
        potFamilies: readPotFamilies(),
        stacks: readStacks(),
        sizes: byId(readSizes.all()),
        handClasses: byId(readHandClasses.all()),
        boardClasses: byId(boards),
        /** By the numbers of the dimensions `boardFamily` and `boardTier`. */
        boardFamilies: new Map(boards.map(board => [Math.ceil(board.id / 3), board])),
        boardTiers: new Map(boards.map(board => [Math.ceil(board.id / 18), board.high_card_tier])),
      };
    },
  };
}

/**
 * Keeps the whole row, id included, while `labelsOf` keeps the label alone.
 */
const byId = <Row extends { id: number }>(rows: Row[]) => new Map(rows.map(row => [row.id, row]));
