/** The build flags. Only `_QV_COMPILE_IN_WEB_` changes later: the game sets it once before it initialises the framework. */
export const flags = {
  /** Names in records, assertions, debug names of events, `print` of the loggers. */
  _QV_DEBUG_: true,
  /** Hex dumps of every frame sent. */
  _QV_ENABLE_PRINT_SEND_PROTO_CONTENT_: false,
  _QV_LOG_HAS_STACK_INFO_: false,
  /** Texts pass through the GBK converter, where the host has one. */
  _QV_ENABLE_GBK_: true,
  /** XML is read with the parser that the host installed, else with the standard one. */
  _QV_ENABLE_NODE_DOM_PARSER_: true,
  _QV_USE_GOOG_INHERITS_: false,
  /** The game-server link measures reply times. */
  _QV_ENABLE_SPEED_MEASURE_: true,
  /** The inner (test) configuration stays usable. */
  _QV_KEEP_INNER_CONFIG_: true,
  /** The start-up parameter `enableProfile` switches profiling on. */
  _QV_ENABLE_PROFILE_: true,
  /** The client runs inside a web host. */
  _QV_COMPILE_IN_WEB_: false,
  _QV_COMPILE_IN_NATIVE_: false,
  _QV_COMPILE_IN_RUNTIME_: false,
  _QV_UNUSED_: false,
  /** Text fields are cut to their declared maximum. */
  _QV_ENABLE_SPECIAL_PATCH_: true,
};

export type Flag = keyof typeof flags;

/** The flags that code outside the framework may read on the global object. */
export const publishedFlags: readonly Flag[] = [
  '_QV_DEBUG_',
  '_QV_LOG_HAS_STACK_INFO_',
  '_QV_ENABLE_GBK_',
  '_QV_ENABLE_NODE_DOM_PARSER_',
  '_QV_USE_GOOG_INHERITS_',
  '_QV_KEEP_INNER_CONFIG_',
  '_QV_ENABLE_PROFILE_',
  '_QV_COMPILE_IN_WEB_',
  '_QV_COMPILE_IN_NATIVE_',
  '_QV_COMPILE_IN_RUNTIME_',
  '_QV_UNUSED_',
];
