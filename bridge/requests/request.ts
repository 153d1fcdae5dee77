/** One request of a family. At run time only its channel matters, the signature is a type. */
export function request<Signature extends (...args: never[]) => unknown>(): { signature?: Signature } {
  return {};
}
