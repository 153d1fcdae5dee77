import '../examples/planService';
