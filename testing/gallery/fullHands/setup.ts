import '../examples/fullHandService';
