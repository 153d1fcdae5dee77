import '../examples/drillService';
