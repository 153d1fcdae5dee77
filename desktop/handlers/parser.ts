/*
 * Parses hand histories from a file or from text in the request, logs how many hands were found
 * and answers with the result; failures are logged and reach the page.
 */
import type { Handlers } from '../../bridge/requests';
import { getParserService } from '../import/parser';
import { orFail } from './answers';

/**
 * A plain table, as it needs no services. The parser is fetched at each request, not when this
 * module loads.
 */
export const parserHandlers = {
  'parser:parseFile': orFail(async filePath => {
    console.log('[IPC] Parsing file:', filePath);
    const result = await getParserService().parseFile(filePath);
    console.log('[IPC] Parsed', result.handCount, 'hands from file');
    return result;
  }, '[IPC] Error parsing file:'),

  'parser:parseContent': orFail(async text => {
    console.log('[IPC] Parsing content');
    const result = getParserService().parseContent(text);
    console.log('[IPC] Parsed', result.handCount, 'hands from content');
    return result;
  }, '[IPC] Error parsing content:'),
} satisfies Partial<Handlers>;
