/** Loaded only where there may be a bus, and never before the window. */
export { defineInterface, sessionBus } from 'dbus-native';
