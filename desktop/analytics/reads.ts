import type { Requests } from '../../bridge/requests';

type ReadName = Extract<keyof Requests, `vov:${string}`> extends `vov:${infer Name}` ? Name : never;
type Request<Name extends ReadName> = Requests[`vov:${Name}`];

/** A read with the arguments and the answer that the page knows: `const getDbStats: Read<'getDbStats'> = () => ...`. */
export type Read<Name extends ReadName> = (...args: Parameters<Request<Name>>) => ReturnType<Request<Name>>;
/** The same for one that gives the event loop back meanwhile. */
export type AsyncRead<Name extends ReadName> = (
  ...args: Parameters<Request<Name>>
) => Promise<ReturnType<Request<Name>>>;
