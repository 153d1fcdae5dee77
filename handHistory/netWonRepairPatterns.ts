/**
 * Older versions read some posts and cash-outs wrongly, and with them who won what. Stored hands that hold one of these
 * texts have to be read again. Written for the database's LIKE.
 */
export const NET_WON_REPAIR_PATTERNS = [
  '%posts small & big blinds%',
  '%posts straddle%',
  '%: posts % and is all-in%',
  '%Receives Cashout%',
  '%Pays Cashout Risk%',
  '% from pot with %',
];
